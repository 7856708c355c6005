/** In the place of what this version of the app can't draw. */
export const UnknownMessage = () => <p data-ui="">لا تعرض نسختك هذا النوع من الرسائل. حدّث التطبيق لتراه.</p>;
