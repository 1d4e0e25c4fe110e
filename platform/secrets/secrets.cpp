#include "platform/secrets/secrets.h"

#include "platform/preferences/preferences.h"
#include "platform/secrets/sealed_text.h"
#include "platform/text/log.h"

namespace {
constexpr char sealedMember[] = "sealed";
}

Secrets::Secrets(Preferences& preferences, KeySource keySource)
    : preferences_(preferences)
    , ready_(loadKey(std::move(keySource))) {}

Task<> Secrets::loadKey(KeySource source) {
    try {
        const Task<std::optional<EncryptionKey>> key = inBackground(std::move(source));
        encryptionKey_ = (co_await key).value_or(EncryptionKey());
    } catch (const Cancelled&) {
        throw;
    } catch (const std::exception& error) {
        logLine(QStringLiteral("读取系统密钥库失败: ") + errorText(error));
    }
    if (encryptionKey_.isEmpty())
        logLine(QStringLiteral("系统没有可用的密钥库，登录状态只保留到本次退出"));
}

std::optional<QString> Secrets::text(const QString& key) {
    if (const auto unsaved = unsaved_.constFind(key); unsaved != unsaved_.cend())
        return *unsaved;
    const Json stored = preferences_.value(key);
    if (stored.is_string()) {
        const auto plain = stored.get<QString>();
        set(key, plain);
        return plain;
    }
    const auto sealed = QByteArray::fromBase64(textAt(stored, sealedMember).toLatin1());
    const auto opened = openSealedText(encryptionKey_, key.toUtf8(), sealed);
    return opened ? std::optional(QString::fromUtf8(*opened)) : std::nullopt;
}

void Secrets::set(const QString& key, const QString& text) {
    if (encryptionKey_.isEmpty()) {
        unsaved_.insert(key, text);
        preferences_.remove(key);
        return;
    }
    const QByteArray sealed = sealText(encryptionKey_, key.toUtf8(), text.toUtf8());
    preferences_.set(key, Json{{sealedMember, QString::fromLatin1(sealed.toBase64())}});
}

void Secrets::remove(const QString& key) {
    unsaved_.remove(key);
    preferences_.remove(key);
}
