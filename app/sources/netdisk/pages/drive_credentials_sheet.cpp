#include "app/sources/netdisk/pages/drive_credentials_sheet.h"

#include "app/sources/netdisk/netdisk_sources.h"
#include "app/sources/netdisk/share_drives.h"

QString DriveCredentialsSheet::title() const {
    const ShareDrive* drive = findShareDrive(drive_);
    return drive ? drive->credentialsTitle : QString();
}

QString DriveCredentialsSheet::accountLabel() const {
    const ShareDrive* drive = findShareDrive(drive_);
    return drive ? drive->accountLabel : QString();
}

Task<> DriveCredentialsSheet::load() {
    emit changed();
    const DriveAccount known = co_await app<DriveCredentials>().account(drive_);
    account_ = known.account;
    password_ = known.password;
    emit loaded();
}

Task<> DriveCredentialsSheet::verify(QString account, QString password) {
    if (isSaving_)
        co_return;
    const DriveAccount wanted{account.trimmed(), password.trimmed()};
    problem_ = wanted.isComplete() ? QString() : QStringLiteral("请填写完整");
    isSaving_ = wanted.isComplete();
    emit changed();
    if (!isSaving_)
        co_return;
    try {
        co_await app<NetdiskSourceService>().verifyCredentials(wanted, drive_);
        app<DriveCredentials>().saveAccount(drive_, wanted);
        emit saved();
    } catch (const Failure& failure) {
        problem_ = failure.message();
    }
    isSaving_ = false;
    emit changed();
}
