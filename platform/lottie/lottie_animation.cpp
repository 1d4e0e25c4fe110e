#include "platform/lottie/lottie_animation.h"

#include "platform/text/json.h"

#include <QHash>

#include <rlottie.h>

#include <algorithm>

namespace {

constexpr int kDeepest = 200;     // the library reads nested groups recursively
constexpr double kHeaviest = 1e6; // parts of the file, each as often as it is drawn
constexpr size_t kFrames = 100'000;
constexpr qsizetype kMostBytes = 8 << 20; // of which each may take twenty once they are read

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

/// Few bytes can ask for endless drawing: a repeater multiplies what stands beside it, and a composition is
/// drawn wherever a layer names it, within others and itself too.
class Weight {
public:
    explicit Weight(const Json& animation) {
        for (const Json& asset : listAt(animation, "assets"))
            assets_[textAt(asset, "id", QString::number(intAt(asset, "id")))] = &asset;
        isTooMuch_ = !take(animation, 0, 1);
    }
    bool isTooMuch() const { return isTooMuch_; }

private:
    bool take(const Json& node, int depth, double copies) {
        if (!node.is_structured())
            return true;
        weight_ += copies;
        if (depth >= kDeepest || weight_ > kHeaviest)
            return false;
        if (node.is_array())
            for (const Json& item : node)
                if (textAt(item, "ty") == u"rp")
                    copies *= std::max(1.0, largestNumber(valueAt(valueAt(item, "c"), "k"), depth));
        const auto composition = assets_.constFind(textAt(node, "refId"));
        return (composition == assets_.cend() || take(**composition, depth + 1, copies)) &&
               std::ranges::all_of(node, [&](const Json& part) { return take(part, depth + 1, copies); });
    }

    QHash<QString, const Json*> assets_;
    double weight_ = 0;
    bool isTooMuch_;
};

/// Of short dashes a line has as many as memory holds, and how long it is depends on all that moves and scales
/// it. Dashed lines become whole ones.
void joinDashes(Json& node) {
    if (node.is_object() && listAt(node, "d").size() > 0)
        node.erase("d");
    if (node.is_structured())
        for (Json& part : node)
            joinDashes(part);
}

} // namespace

std::shared_ptr<LottieAnimation> LottieAnimation::fromBytes(const QByteArray& json) {
    std::optional<Json> content = json.size() > kMostBytes ? std::nullopt : parseJson(json);
    if (!content || !content->is_object() || Weight(*content).isTooMuch())
        return nullptr;
    // The library unpacks pictures within the file to any size: a few kilobytes could take all memory.
    if (content->contains("assets"))
        for (Json& asset : (*content)["assets"])
            if (asset.is_object() && asset.contains("p"))
                asset["p"] = "";
    joinDashes(*content);
    // What was checked is what the library reads: members that occur twice are gone, and it takes the
    // character 0 for the end of a name. Without a folder for resources it finds no picture outside the file.
    const std::string checked = content->dump();
    if (checked.find("\\u0000") != std::string::npos)
        return nullptr;
    auto animation = rlottie::Animation::loadFromData(checked, {}, {}, false);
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
