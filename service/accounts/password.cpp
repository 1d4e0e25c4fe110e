/*
 * Hashes and checks passwords with libsodium in the background, away from the calling thread.
 */
#include "service/accounts/password.h"

#include <sodium.h>

#include <new>

Task<QByteArray> hashPassword(const QString& password) {
    // The lambda owns a UTF-8 copy, so the caller's password need not outlive the call.
    return inBackground([text = password.toUtf8()] {
        char hash[crypto_pwhash_STRBYTES];
        if (crypto_pwhash_str(hash, text.constData(), text.size(), crypto_pwhash_OPSLIMIT_INTERACTIVE,
                              crypto_pwhash_MEMLIMIT_INTERACTIVE) != 0)
            throw std::bad_alloc();
        // The text holds salt and cost settings, too, so verifying needs nothing else.
        return QByteArray(hash);
    });
}

Task<bool> passwordFits(const QByteArray& hash, const QString& password) {
    return inBackground([hash, text = password.toUtf8()] {
        return crypto_pwhash_str_verify(hash.constData(), text.constData(), text.size()) == 0;
    });
}
