#include "app/sources/netdisk/pages/netdisk_share_page.h"

#include "app/core/notices.h"
#include "app/sources/netdisk/drive_requests.h"
#include "app/sources/netdisk/netdisk_sources.h"

QString NetdiskSharePage::title() const {
    const QString hint = titleHint_.trimmed();
    if (!hint.isEmpty())
        return hint;
    const ShareDrive* drive = findShareDrive(drive_);
    return title_.isEmpty() && drive ? drive->untitledShare : title_;
}

void NetdiskSharePage::load() {
    loading_.run(fetchListing(), [this](const DriveShareListing& listing) {
        title_ = listing.title;
        files_.clear();
        for (const ShareFileEntry& file : listing.files)
            files_.append(QVariant::fromValue(file));
        emit filesChanged();
        emit changed();
    });
}

Task<DriveShareListing> NetdiskSharePage::fetchListing() {
    co_await driveHostsKnown(context());
    const DriveShareListing listing =
        co_await findShareDrive(drive_)->listShare(*this, context(), link_, passcode_);
    co_return listing;
}

void NetdiskSharePage::setFetching(bool isFetching) {
    isFetching_ = isFetching;
    emit changed();
}

Task<std::optional<NetdiskPlaySource>> NetdiskSharePage::findSource(ShareFileEntry file) {
    setFetching(true);
    const Finally done(this, [this] { setFetching(false); });
    try {
        const NetdiskPlaySource source = co_await findShareDrive(drive_)->findPlaySource(context(), file);
        co_return source;
    } catch (const NetdiskError& error) {
        app<Notices>().showErrorToast(error.message());
    } catch (const Failure& failure) {
        app<Notices>().showErrorToast(QStringLiteral("获取播放地址失败: ") + failure.message());
    }
    co_return std::nullopt;
}

Task<> NetdiskSharePage::play(int row) {
    if (isOpening_ || row < 0 || row >= files_.size())
        co_return;
    isOpening_ = true;
    const Finally done(this, [this] { isOpening_ = false; });
    const QVariant file = files_[row];
    const bool canAsk = co_await ensureDriveCredentials(context(), drive_);
    if (!canAsk)
        co_return;
    const std::optional<NetdiskPlaySource> source = co_await findSource(file.value<ShareFileEntry>());
    if (!source)
        co_return;
    const QVariantMap arguments{{"drive", drive_}, {"file", file}, {"source", QVariant::fromValue(*source)}};
    co_await app<Navigator>().open("ShareFilePlayerPage", arguments);
}
