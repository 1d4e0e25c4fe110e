/*
 * Offers the choices of the player settings and clears the video cache. Each chooser opens the
 * same sheet through ask(), waits for an id and hands it to PlayerSettingsProvider. The label
 * methods turn a stored id back into words from the same lists, so a list and its labels cannot
 * drift apart. cacheSize_ is refreshed through loadCacheSize() before and after clearing.
 */
#include "app/settings/pages/player_settings_page.h"

#include "app/core/notices.h"
#include "app/player/cache/video_cache_manager.h"
#include "app/settings/player_settings_provider.h"
#include "app/ui/overlays/operation_dialog.h"
#include "platform/text/amount_text.h"
#include "platform/text/log.h"

namespace {

// Returns the label of the first choice with this id, or otherwise when the list does not have it.
QString labelOf(const QList<SettingChoice>& choices, const QString& id, const QString& otherwise) {
    for (const SettingChoice& choice : choices)
        if (choice.id == id)
            return choice.label;
    return otherwise;
}

} // namespace

QString formatCacheSize(qint64 bytes) { return sizeText(double(bytes), {.decimals = 2, .hasBlank = false}); }

const QList<SettingChoice>& PlayerSettingsPage::hardwareDecoders() {
    // Built at the first call and kept until the program ends, so the returned reference stays
    // valid. The id is what the settings store; the label is only for people.
    static const QList<SettingChoice> all{
        {"auto", "启用任意可用解码器"},
        {"auto-safe", "启用最佳解码器"},
        {"auto-copy", "启用带拷贝功能的最佳解码器"},
        {"d3d11va", "DirectX11 (Windows 8+)"},
        {"d3d11va-copy", "DirectX11 (Windows 8+) (非直通)"},
        {"videotoolbox", "VideoToolbox (macOS / iOS)"},
        {"videotoolbox-copy", "VideoToolbox (macOS / iOS) (非直通)"},
        {"vaapi", "VAAPI (Linux)"},
        {"vaapi-copy", "VAAPI (Linux) (非直通)"},
        {"nvdec", "NVDEC (NVIDIA)"},
        {"nvdec-copy", "NVDEC (NVIDIA) (非直通)"},
        {"drm", "DRM (Linux)"},
        {"drm-copy", "DRM (Linux) (非直通)"},
        {"vulkan", "Vulkan (全平台) (实验性)"},
        {"vulkan-copy", "Vulkan (全平台) (实验性) (非直通)"},
        {"dxva2", "DXVA2 (Windows 7+)"},
        {"dxva2-copy", "DXVA2 (Windows 7+) (非直通)"},
        {"vdpau", "VDPAU (Linux)"},
        {"vdpau-copy", "VDPAU (Linux) (非直通)"},
        {"mediacodec", "MediaCodec (Android)"},
        {"mediacodec-copy", "MediaCodec (Android) (非直通)"},
        {"cuda", "CUDA (NVIDIA) (过时)"},
        {"cuda-copy", "CUDA (NVIDIA) (过时) (非直通)"},
        {"crystalhd", "CrystalHD (全平台) (过时)"},
        {"rkmpp", "Rockchip MPP (部分Rockchip)"},
    };
    return all;
}

const QList<SettingChoice>& PlayerSettingsPage::audioChannels() {
    static const QList<SettingChoice> all{
        {"auto-safe", "自动"}, {"stereo", "双声道"}, {"5.1", "5.1 声道"}, {"7.1", "7.1 声道"}};
    return all;
}

const QList<SettingChoice>& PlayerSettingsPage::anime4kTypes() {
    // These ids are the numbers of the setting written as text; chooseAnime4k() turns them back
    // with toInt(), so each must stay a whole number.
    static const QList<SettingChoice> all{{"1", "关闭"}, {"2", "效率（Lite）"}, {"3", "质量（Full）"}};
    return all;
}

QString PlayerSettingsPage::decoderLabel(const QString& id) {
    // An unknown id is shown like "auto-safe"; this text repeats that entry's label and must
    // change with it.
    return labelOf(hardwareDecoders(), id, QStringLiteral("启用最佳解码器"));
}

QString PlayerSettingsPage::channelsLabel(const QString& id) {
    // The fallback is again the label of "auto-safe" in its list.
    return labelOf(audioChannels(), id, QStringLiteral("自动"));
}

QString PlayerSettingsPage::anime4kLabel(int type) {
    // A type outside the list gets the last label: 7 reads like 3, 质量（Full）.
    return labelOf(anime4kTypes(), QString::number(type), anime4kTypes().last().label);
}

void PlayerSettingsPage::tell(const QString& text) { app<Notices>().showSnackBar(text, 2000); }

Task<QVariant> PlayerSettingsPage::ask(QString title, QList<SettingChoice> choices, QString current,
                                       QVariantMap more) {
    QVariantList options;
    for (const SettingChoice& choice : choices)
        options << QVariant::fromValue(choice);
    // Merged last, so these three keys win over the same keys in more.
    more.insert({{"title", title}, {"options", options}, {"current", current}});
    // This is no coroutine: it hands on the task of the navigator, whose result is the chosen id.
    return app<Navigator>().open(QStringLiteral("SettingChoiceSheet"), more);
}

Task<> PlayerSettingsPage::chooseDecoder() {
    auto& settings = app<PlayerSettingsProvider>();
    const Task<QVariant> asked = ask(QStringLiteral("硬件解码器"), hardwareDecoders(),
                                     settings.hardwareDecoder(), {{"showsIds", true}});
    const QVariant chosen = co_await asked;
    // An invalid value means that nothing was chosen, and the setting stays as it is.
    if (chosen.isValid())
        settings.setHardwareDecoder(chosen.toString());
}

Task<> PlayerSettingsPage::chooseChannels() {
    auto& settings = app<PlayerSettingsProvider>();
    const Task<QVariant> asked =
        ask(QStringLiteral("音频输出声道"), audioChannels(), settings.audioOutputChannels());
    const QVariant chosen = co_await asked;
    if (chosen.isValid())
        settings.setAudioOutputChannels(chosen.toString());
}

Task<> PlayerSettingsPage::chooseAnime4k() {
    auto& settings = app<PlayerSettingsProvider>();
    // The sheet compares ids as text, so the number is converted: type 2 is passed as "2".
    const Task<QVariant> asked = ask(QStringLiteral("Anime4K 超分辨率"), anime4kTypes(),
                                     QString::number(settings.anime4kType()), {{"hasSaveButton", true}});
    const QVariant chosen = co_await asked;
    if (!chosen.isValid())
        co_return;
    const int type = chosen.toInt();
    settings.setAnime4kType(type);
    // Type 1 is the off entry and has its own sentence. Any other is named by its label, so 2
    // gives 已设置为效率（Lite）.
    tell(type == 1 ? QStringLiteral("已关闭 Anime4K") : QStringLiteral("已设置为") + anime4kLabel(type));
}

Task<> PlayerSettingsPage::loadCacheSize() {
    // The member changes only once the size is known; until then the page keeps showing the former
    // one.
    cacheSize_ = co_await app<VideoCacheManager>().cacheSize();
    emit cacheSizeChanged();
}

Task<> PlayerSettingsPage::clearCache() {
    auto& notices = app<Notices>();
    // The size may have changed since the page last read it, and both the test for 0 and the
    // question below rely on it.
    co_await loadCacheSize();
    if (cacheSize_ == 0) {
        const Notices::Question nothing{.title = QStringLiteral("清除缓存"),
                                        .message = QStringLiteral("当前没有视频缓存需要清除。"),
                                        .confirmLabel = QStringLiteral("确定"),
                                        .icon = QStringLiteral("info_outline")};
        co_await notices.inform(nothing);
        co_return;
    }
    const Notices::Question question{
        .title = QStringLiteral("清除视频缓存"),
        .message =
            QStringLiteral(
                "当前视频缓存大小：%1\n\n清除缓存后，已缓存的视频片段将被删除，下次播放时需要重新缓存。\n\n"
                "确定要清除所有视频缓存吗？")
                .arg(formatCacheSize(cacheSize_)),
        .confirmLabel = QStringLiteral("清除"),
        .cancelLabel = QStringLiteral("取消"),
        .isDestructive = true,
        .icon = QStringLiteral("cleaning_services")};
    const bool isConfirmed = co_await notices.confirm(question);
    if (!isConfirmed)
        co_return;
    // Filled in for success; the handler below replaces title, message and icon on failure. C++
    // allows no co_await inside a handler, so the result is shown after it, by one call for both
    // outcomes.
    Notices::Question result{.title = QStringLiteral("清除成功"),
                             .confirmLabel = QStringLiteral("确定"),
                             .icon = QStringLiteral("check_circle_outline")};
    {
        // Lives only in this block, so it is destroyed before the result is shown, whether
        // clearing succeeds or fails with a Failure.
        const OperationDialog progress(app<Navigator>(), QStringLiteral("正在清除缓存..."));
        try {
            // The message names the amount that clearAll() reports, not the size read before the
            // question, which may be out of date by now.
            const qint64 freed = co_await app<VideoCacheManager>().clearAll();
            result.message = QStringLiteral("已成功清除 %1 的视频缓存。").arg(formatCacheSize(freed));
        } catch (const Failure& error) {
            result.title = QStringLiteral("清除失败");
            result.message = QStringLiteral("清除缓存时发生错误：") + error.message();
            result.icon = QStringLiteral("error_outline");
        }
    }
    // Runs after a failure too, so the page shows what is really left while the result is open.
    co_await loadCacheSize();
    co_await notices.inform(result);
}
