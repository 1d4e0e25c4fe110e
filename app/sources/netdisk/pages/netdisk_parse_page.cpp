#include "app/sources/netdisk/pages/netdisk_parse_page.h"

#include "app/core/notices.h"
#include "app/library/share_text.h"

#include <QClipboard>
#include <QGuiApplication>

void NetdiskParsePage::opened() {
    drives_.show(knownDrives());
    show(store().load(app<Clock>().now()));
    loadDrives();
}

Task<> NetdiskParsePage::loadDrives() {
    std::vector<KnownDrive> drives = co_await loadNetdiskConfiguredFlags(context());
    drives_.show(std::move(drives));
}

void NetdiskParsePage::setLinkText(const QString& text) {
    if (text == linkText_)
        return;
    linkText_ = text;
    const auto found = extractShareLink(text);
    if (found && !openedLink_.isEmpty() && found->url != openedLink_)
        setPasscode({});
    emit changed();
}

void NetdiskParsePage::setPasscode(const QString& passcode) {
    if (passcode == passcode_)
        return;
    passcode_ = passcode;
    openedLink_.clear();
    emit changed();
}

void NetdiskParsePage::show(NetdiskParseHistoryStore::Records records) {
    records_ = std::move(records);
    std::vector<ParsedShare> rows;
    for (const NetdiskParseRecord& record : records_) {
        const KnownDrive drive = knownDrive(record.provider);
        rows.push_back({drive.name, drive.badge, record.url, record.passcode,
                        record.createdAt.toString(Qt::ISODateWithMs)});
    }
    history_.show(std::move(rows));
    emit historyChanged();
}

Task<> NetdiskParsePage::openShare() {
    auto& notices = app<Notices>();
    const auto found = extractShareLink(linkText_.trimmed());
    if (!found)
        co_return notices.showWarningToast(QStringLiteral("请粘贴网盘分享链接"));
    const QString drive = recognizeShareProvider(context(), found->url);
    if (drive.isEmpty())
        co_return notices.showWarningToast(
            QStringLiteral("暂不支持这个链接，请确认是 123、天翼、115 或夸克的分享链接"));
    const QString typed = passcode_.trimmed();
    const QString passcode = typed.isEmpty() ? found->passcode : typed;
    openedLink_ = found->url;
    show(store().add({found->url, passcode, drive, app<Clock>().now()}));
    co_await openDriveShare(context(), drive, found->url, passcode);
    // A film there may have asked for the account.
    co_await loadDrives();
}

void NetdiskParsePage::pasteFromClipboard() {
    const QString text = QGuiApplication::clipboard()->text().trimmed();
    if (text.isEmpty())
        return app<Notices>().showWarningToast(QStringLiteral("剪贴板里没有内容"));
    setLinkText(text);
    if (const auto found = extractShareLink(text); found && passcode_.trimmed().isEmpty())
        setPasscode(found->passcode);
}

void NetdiskParsePage::openRecord(int row) {
    if (row < 0 || row >= int(records_.size()))
        return;
    const NetdiskParseRecord record = records_[size_t(row)];
    setLinkText(record.url);
    setPasscode(record.passcode);
    openShare();
}

void NetdiskParsePage::removeRecord(int row) {
    if (row >= 0 && row < int(records_.size()))
        show(store().remove(NetdiskParseRecord(records_[size_t(row)])));
}

Task<> NetdiskParsePage::confirmClearHistory() {
    const Notices::Question question{.title = QStringLiteral("清空解析历史"),
                                     .message =
                                         QStringLiteral("只会删除本机的解析记录，不影响网盘里的分享。"),
                                     .confirmLabel = QStringLiteral("清空"),
                                     .cancelLabel = QStringLiteral("取消"),
                                     .isDestructive = true};
    const bool isSure = co_await app<Notices>().confirm(question);
    if (!isSure)
        co_return;
    store().clear();
    show({});
    app<Notices>().showSuccessToast(QStringLiteral("已清空解析历史"));
}

Task<> NetdiskParsePage::configureAccounts() {
    co_await app<Navigator>().open("NetdiskAccountsPage");
    co_await loadDrives();
}
