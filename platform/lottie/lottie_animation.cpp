#include "platform/lottie/lottie_animation.h"

#include "platform/text/json.h"

#include <rlottie.h>

#include <algorithm>

namespace {

constexpr int kDeepest = 200;      // the library reads nested groups recursively
constexpr double kCopies = 10'000; // a repeater in a repeater multiplies
constexpr size_t kFrames = 100'000;

/// How many copies a repeater makes at most, also while the number is animated.
double largestNumber(const Json& value, int depth) {
    if (value.is_number())
        return value.get<double>();
    double largest = 0;
    if (value.is_structured() && depth < kDeepest)
        for (const Json& part : value)
            largest = std::max(largest, largestNumber(part, depth + 1));
    return largest;
}

bool isDrawable(const Json& node, int depth = 0, double copies = 1) {
    if (!node.is_structured())
        return true;
    if (node.is_array())
        for (const Json& item : node)
            if (textAt(item, "ty") == u"rp")
                copies *= std::max(1.0, largestNumber(valueAt(valueAt(item, "c"), "k"), depth));
    return depth < kDeepest && copies <= kCopies &&
           std::all_of(node.begin(), node.end(),
                       [&](const Json& part) { return isDrawable(part, depth + 1, copies); });
}

} // namespace

std::shared_ptr<LottieAnimation> LottieAnimation::fromBytes(const QByteArray& json) {
    const std::optional<Json> content = parseJson(json);
    if (!content || !content->is_object() || !isDrawable(*content))
        return nullptr;
    // What was checked is what the library reads: members that occur twice are gone. Without a folder for
    // resources it finds no picture outside the file.
    auto animation = rlottie::Animation::loadFromData(content->dump(), {}, {}, false);
    if (!animation || animation->totalFrame() == 0 || animation->totalFrame() > kFrames ||
        !(animation->frameRate() > 0))
        return nullptr;
    return std::shared_ptr<LottieAnimation>(new LottieAnimation(std::move(animation)));
}

LottieAnimation::LottieAnimation(std::unique_ptr<rlottie::Animation> animation)
    : animation_(std::move(animation))
    , frameCount_(int(animation_->totalFrame()))
    , frameRate_(animation_->frameRate()) {
    size_t width = 0, height = 0;
    animation_->size(width, height);
    size_ = QSize(int(width), int(height));
}

LottieAnimation::~LottieAnimation() = default;

QImage LottieAnimation::render(int frame, QSize pixels) const {
    QImage image(pixels, QImage::Format_ARGB32_Premultiplied);
    if (image.isNull())
        return image;
    image.fill(Qt::transparent);
    rlottie::Surface surface(reinterpret_cast<uint32_t*>(image.bits()), size_t(image.width()),
                             size_t(image.height()), size_t(image.bytesPerLine()));
    const std::lock_guard lock(drawing_);
    animation_->renderSync(size_t(std::clamp(frame, 0, frameCount_ - 1)), surface);
    return image;
}
