/*
 * Encrypts texts with AES-256-GCM through OpenSSL and opens them again. The sealed form is a
 * 12-byte nonce, a 16-byte tag and then the encrypted bytes. The label is authenticated but not
 * stored, so the opening side has to pass the same one. Sealing throws a Failure when a step
 * fails, while opening gives none.
 */
#include "platform/secrets/sealed_text.h"

#include "platform/async/failure.h"

#include <memory>
#include <openssl/evp.h>
#include <openssl/rand.h>

namespace {

constexpr int nonceSize = 12;
constexpr int tagSize = 16;

using Cipher = std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)>;

const unsigned char* bytes(const QByteArray& text) {
    return reinterpret_cast<const unsigned char*>(text.constData());
}
unsigned char* bytes(QByteArray& text) { return reinterpret_cast<unsigned char*>(text.data()); }

} // namespace

QByteArray sealText(const QByteArray& key, const QByteArray& label, const QByteArray& text) {
    // Drawn anew for each call, as GCM must not meet a nonce twice under one key.
    QByteArray nonce(nonceSize, Qt::Uninitialized);
    QByteArray sealed(text.size(), Qt::Uninitialized);
    QByteArray tag(tagSize, Qt::Uninitialized);
    const Cipher cipher(EVP_CIPHER_CTX_new(), &EVP_CIPHER_CTX_free);
    int size = 0;
    // The order counts: key and nonce, then the label, which goes in without an output buffer,
    // then the text. The tag can be fetched only after the final step.
    const bool good = cipher && key.size() == 32 && RAND_bytes(bytes(nonce), nonceSize) == 1 &&
                      EVP_EncryptInit_ex(cipher.get(), EVP_aes_256_gcm(), nullptr, bytes(key),
                                         bytes(std::as_const(nonce))) &&
                      EVP_EncryptUpdate(cipher.get(), nullptr, &size, bytes(label), int(label.size())) &&
                      EVP_EncryptUpdate(cipher.get(), bytes(sealed), &size, bytes(text), int(text.size())) &&
                      EVP_EncryptFinal_ex(cipher.get(), bytes(sealed) + size, &size) &&
                      EVP_CIPHER_CTX_ctrl(cipher.get(), EVP_CTRL_GCM_GET_TAG, tagSize, bytes(tag));
    if (!good)
        throw Failure(QStringLiteral("加密失败"));
    return nonce + tag + sealed;
}

std::optional<QByteArray> openSealedText(const QByteArray& key, const QByteArray& label,
                                         const QByteArray& sealed) {
    // 28 bytes are the least, and stand for an empty text.
    if (sealed.size() < nonceSize + tagSize || key.size() != 32)
        return std::nullopt;
    QByteArray tag = sealed.mid(nonceSize, tagSize);
    const QByteArray body = sealed.mid(nonceSize + tagSize);
    QByteArray text(body.size(), Qt::Uninitialized);
    const Cipher cipher(EVP_CIPHER_CTX_new(), &EVP_CIPHER_CTX_free);
    int size = 0;
    // Only the final step compares the tag, so the decrypted bytes are given out only when it
    // succeeds; a wrong key or label or a changed byte ends in none.
    const bool good =
        cipher && EVP_DecryptInit_ex(cipher.get(), EVP_aes_256_gcm(), nullptr, bytes(key), bytes(sealed)) &&
        EVP_DecryptUpdate(cipher.get(), nullptr, &size, bytes(label), int(label.size())) &&
        EVP_DecryptUpdate(cipher.get(), bytes(text), &size, bytes(body), int(body.size())) &&
        EVP_CIPHER_CTX_ctrl(cipher.get(), EVP_CTRL_GCM_SET_TAG, tagSize, bytes(tag)) &&
        EVP_DecryptFinal_ex(cipher.get(), bytes(text) + size, &size) == 1;
    return good ? std::optional(text) : std::nullopt;
}
