// Runs in every frame before the page's own scripts. Requests tell the addresses of files; only from here can
// one see that an address like "/api/play?id=1" answered with a playlist.
(() => {
    const write = console.log.bind(console)
    const tell = (type, value) => write("kivora-host:" + JSON.stringify({ type, value }))
    Object.defineProperty(window, "kivoraHost", {
        value: { postMessage: message => tell("webMessageReceived", JSON.stringify(message) ?? "null") }
    })

    // The engine tells of every key that a page has no use for, but not of this one.
    window.addEventListener("keydown", event => {
        if (event.key === "Escape" && event.isTrusted)
            setTimeout(() => event.defaultPrevented || tell("escapeIgnored", null))
    })

    const mostText = 256 * 1024
    const resolved = address => new URL(address, document.baseURI).href
    const isPlaylist = text => text.trimStart().startsWith("#EXTM3U")
    const tellPlaylist = (address, method, text) => {
        tell("onM3USourceLoaded", { url: resolved(address), method, responseBody: text.slice(0, mostText) })
    }

    const open = XMLHttpRequest.prototype.open
    XMLHttpRequest.prototype.open = function (method, address) {
        this.addEventListener("load", () => {
            let text = ""
            if (this.responseType === "" || this.responseType === "text")
                text = this.responseText
            else if (this.responseType === "arraybuffer" && this.response?.byteLength < mostText)
                text = new TextDecoder().decode(this.response)
            if (isPlaylist(text))
                tellPlaylist(address, String(method), text)
        })
        return open.apply(this, arguments)
    }

    // Reads on only when the beginning is that of a playlist.
    const inspect = async (response, address, method) => {
        const reader = response.body.getReader()
        const decoder = new TextDecoder()
        let text = ""
        while (text.length < mostText) {
            const { done, value } = await reader.read()
            text += decoder.decode(value, { stream: !done })
            if (done || !isPlaylist(text))
                break
        }
        reader.cancel()
        if (isPlaylist(text))
            tellPlaylist(address, method, text)
    }
    const fetchNow = window.fetch
    window.fetch = async function (input, init) {
        const response = await fetchNow.apply(this, arguments)
        if (response.ok && response.body && !response.bodyUsed)
            inspect(response.clone(), input instanceof Request ? input.url : String(input), init?.method ?? "GET").catch(() => {})
        return response
    }

    // A player that waits for a click has asked for nothing yet, but names its file.
    const named = new Set()
    const lookForPlayers = () => {
        for (const element of document.querySelectorAll("video[src], video source[src]")) {
            const url = resolved(element.getAttribute("src"))
            if (!/^https?:/.test(url) || named.has(url))
                continue
            named.add(url)
            tell("onVideoSourceLoaded", { url, method: "GET", contentType: element.getAttribute("type") ?? "" })
        }
    }
    setInterval(lookForPlayers, 500)
})()
