#pragma once

#include "app/core/outside_host.h"
#include "platform/async/task.h"
#include "platform/http/http_message.h"

/// What the client asks the drives themselves.

namespace DriveHosts {
inline constexpr OutsideHost pan115{"pan115", "https://webapi.115.com"};
inline constexpr OutsideHost pan115Code{"pan115_code", "https://qrcodeapi.115.com"};
inline constexpr OutsideHost pan115Passport{"pan115_passport", "https://passportapi.115.com"};
inline constexpr OutsideHost tianyi{"tianyi", "https://cloud.189.cn"};
inline constexpr OutsideHost pan123{"pan123", "https://www.123pan.com"};
inline constexpr OutsideHost pan123SignIn{"pan123_sign_in", "https://login.123pan.com"};
} // namespace DriveHosts

/// Our own service may name other hosts. Awaited before the first request of each errand, but not for long.
Task<> driveHostsKnown(AppContext& context);
/// A GET with the 15 seconds that every drive gets, under the name of a desktop browser.
HttpRequest driveRequest(const AppContext& context, const OutsideHost& host, const QString& path,
                         const FormFields& query = {});

/// The text form of a member; empty when it is missing. Drives write ids as numbers or as texts.
QString anyTextAt(const Json& record, const char* key);
/// Why a drive refuses, as it says itself; empty when it does not.
QString drivesOwnWords(const Json& answer);
