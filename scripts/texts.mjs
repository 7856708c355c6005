console.log("texts");
