// Looks for what the page plays, and tells the client: addresses after "kivoraVideo:", a log after "kivoraLog:".
(() => {
    const report = address => window.kivoraHost.postMessage("kivoraVideo:" + new URL(address, document.baseURI).href)
    const log = text => window.kivoraHost.postMessage("kivoraLog:" + text)

    const open = XMLHttpRequest.prototype.open
    XMLHttpRequest.prototype.open = function (method, address) {
        this.addEventListener("load", () => {
            const isText = this.responseType === "" || this.responseType === "text"
            if (isText && this.responseText.trim().startsWith("#EXTM3U"))
                report(address)
        })
        return open.apply(this, arguments)
    }

    const logFrames = () => {
        for (const frame of document.querySelectorAll("iframe")) {
            const source = frame.getAttribute("src") ?? ""
            if (source.includes("http"))
                log("iframe found: " + source)
        }
    }
    setTimeout(() => {
        const sources = [...document.querySelectorAll("video")].map(video => (video.getAttribute("src") ?? "").trim())
        const playable = sources.find(source => source && !source.startsWith("blob:") && /\.m3u8|\.mp4/.test(source))
        if (playable)
            report(playable)
        logFrames()
    }, 3000)
    setTimeout(() => {
        if (!document.querySelector("video"))
            logFrames()
    }, 5000)
})()
