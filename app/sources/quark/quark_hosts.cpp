#include "app/sources/quark/quark_hosts.h"

#include "app/core/outside_addresses.h"
#include "app/core/outside_host.h"
#include "platform/text/url_text.h"

namespace {

/// "drive.example" of "api.drive.example"; an address of numbers is its own.
QString domainOf(const QString& host) {
    const bool isNumber = !host.isEmpty() && (host.back().isDigit() || host.contains(':'));
    return isNumber ? host : host.section('.', -2);
}

} // namespace

QuarkHosts QuarkHosts::of(const AppContext& context) {
    constexpr OutsideHost api{"quark_api", "https://drive-pc.quark.cn"};
    constexpr OutsideHost web{"quark_web", OutsideAddresses::quarkWebOrigin};
    constexpr OutsideHost save{"quark_save", "https://drive.quark.cn"};
    constexpr OutsideHost signIn{"quark_sign_in", "https://uop.quark.cn"};
    constexpr OutsideHost code{"quark_code", "https://su.quark.cn"};
    return {addressOf(context, api), addressOf(context, web), addressOf(context, save),
            addressOf(context, signIn), addressOf(context, code)};
}

QStringList QuarkHosts::linkOrigins() const { return {web, OutsideAddresses::quarkWebOrigin}; }

bool QuarkHosts::isSafe(const QString& url) {
    return url.startsWith(QStringLiteral("https://")) || isLoopbackHost(urlHost(url));
}

bool QuarkHosts::isOwnAddress(const QString& url) const {
    const QString host = urlHost(url);
    return !host.isEmpty() && isSafe(url) && hostMatchesDomain(host, domainOf(urlHost(web)));
}
