#pragma once

#include "app/core/screen.h"
#include "platform/async/task.h"

/// One of a few values that a sheet offers.
struct SettingChoice {
    Q_GADGET
    Q_PROPERTY(QString id MEMBER id CONSTANT)
    Q_PROPERTY(QString label MEMBER label CONSTANT)

public:
    QString id;
    QString label;
};

/// "512B", "1.50KB", "1.00GB"
QString formatCacheSize(qint64 bytes);

/// What outlives a player: decoding, sound, behaviour, and the videos that were kept. Owned by its view.
class PlayerSettingsPage : public Screen {
    Q_OBJECT
    QML_ELEMENT
    /// Of the kept videos; empty while there are none.
    Q_PROPERTY(QString cacheText READ cacheText NOTIFY cacheSizeChanged)

public:
    QString cacheText() const { return cacheSize_ > 0 ? formatCacheSize(cacheSize_) : QString(); }

    static const QList<SettingChoice>& hardwareDecoders();
    static const QList<SettingChoice>& audioChannels();
    static const QList<SettingChoice>& anime4kTypes();
    Q_INVOKABLE static QString decoderLabel(const QString& id);
    Q_INVOKABLE static QString channelsLabel(const QString& id);
    Q_INVOKABLE static QString anime4kLabel(int type);

    Q_INVOKABLE void chooseHardwareDecoder() { chooseDecoder(); }
    Q_INVOKABLE void chooseAudioChannels() { chooseChannels(); }
    Q_INVOKABLE void chooseAnime4kType() { chooseAnime4k(); }
    Q_INVOKABLE void confirmClearCache() { clearCache(); }
    /// A short word that a switch did its work.
    Q_INVOKABLE void tell(const QString& text);

signals:
    void cacheSizeChanged();

private:
    void opened() override { loadCacheSize(); }
    Task<> loadCacheSize();
    Task<> chooseDecoder();
    Task<> chooseChannels();
    Task<> chooseAnime4k();
    Task<> clearCache();
    /// More is for the sheet.
    Task<QVariant> ask(QString title, QList<SettingChoice> choices, QString current, QVariantMap more = {});

    qint64 cacheSize_ = 0;
};
