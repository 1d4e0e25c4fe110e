#include "app/ui/animation/frame_delays.h"

#include <algorithm>
#include <utility>

namespace {

/// Reads a file of little-endian numbers; past its end all is zero.
class Bytes {
public:
    explicit Bytes(const QByteArray& file)
        : file_(file) {}

    bool atEnd() const { return place_ >= file_.size(); }
    void skip(qsizetype count) { place_ = std::min(place_ + count, file_.size()); }
    int next(int bytes = 1) {
        int number = 0;
        for (int i = 0; i < bytes; ++i, ++place_)
            number |= atEnd() ? 0 : int(uchar(file_[place_])) << (8 * i);
        return number;
    }
    QByteArray text(int length) {
        skip(length);
        return file_.mid(place_ - length, length);
    }

private:
    const QByteArray& file_;
    qsizetype place_ = 0;
};

/// Files ask for no delay and mean "as usual", which everywhere is a tenth of a second.
int usualDelay(int delay) { return delay > 10 ? delay : 100; }

void skipColours(Bytes& gif, int flags) {
    if (flags & 0x80)
        gif.skip(3 * (2 << (flags & 7)));
}

void skipBlocks(Bytes& gif) {
    while (const int length = gif.next())
        gif.skip(length);
}

std::vector<int> gifDelays(Bytes gif) {
    std::vector<int> delays;
    gif.skip(10);
    const int flags = gif.next();
    gif.skip(2);
    skipColours(gif, flags);
    for (int delay = 0; !gif.atEnd();) {
        const int kind = gif.next();
        if (kind == '!' && gif.next() == 0xf9) {
            gif.skip(2);
            delay = 10 * gif.next(2);
            gif.skip(1);
        } else if (kind == ',') {
            delays.push_back(usualDelay(std::exchange(delay, 0)));
            gif.skip(8);
            skipColours(gif, gif.next());
            gif.skip(1);
        } else if (kind != '!') {
            break;
        }
        skipBlocks(gif);
    }
    return delays;
}

std::vector<int> webpDelays(Bytes webp) {
    std::vector<int> delays;
    webp.skip(12);
    while (!webp.atEnd()) {
        const QByteArray kind = webp.text(4);
        const qsizetype length = std::max(0, webp.next(4));
        Bytes chunk = webp;
        if (kind == "ANMF") {
            chunk.skip(12);
            delays.push_back(usualDelay(chunk.next(3)));
        }
        webp.skip(length + (length & 1));
    }
    return delays;
}

} // namespace

std::vector<int> frameDelays(const QByteArray& file) {
    if (file.startsWith("GIF8"))
        return gifDelays(Bytes(file));
    if (file.startsWith("RIFF") && file.mid(8, 4) == "WEBP")
        return webpDelays(Bytes(file));
    return {};
}
