/**
 * Lists the emoji for reactions: six quick ones and sixteen more.
 */
export const QUICK_REACTIONS = ["👍", "❤️", "😂", "😮", "😢", "🙏"];

export const MORE_REACTIONS = "🔥 👏 🎉 😍 😡 🤔 😭 🙌 💯 👌 🤝 😅 😎 🥺 ✅ ❌".split(" ");
