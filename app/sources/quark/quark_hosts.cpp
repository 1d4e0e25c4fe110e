#include "app/sources/quark/quark_hosts.h"

#include "app/core/app_config_provider.h"
#include "app/core/outside_addresses.h"
#include "platform/text/url_text.h"

namespace {

/// "drive.example" of "api.drive.example"; an address of numbers is its own.
QString domainOf(const QString& host) {
    const bool isNumber = !host.isEmpty() && (host.back().isDigit() || host.contains(':'));
    return isNumber ? host : host.section('.', -2);
}

} // namespace

QuarkHosts QuarkHosts::of(const AppConfigProvider& configuration) {
    const QString one = configuration.value("quark_server").toString();
    if (!one.isEmpty() && isSafe(one))
        return {one, one, one, one, one};
    using namespace OutsideAddresses;
    return {quarkApiOrigin, quarkWebOrigin, quarkSaveOrigin, quarkSignInOrigin, quarkCodeOrigin};
}

bool QuarkHosts::isSafe(const QString& url) {
    return url.startsWith(QStringLiteral("https://")) || isLoopbackHost(urlHost(url));
}

bool QuarkHosts::isOwnAddress(const QString& url) const {
    const QString host = urlHost(url);
    const QString domain = domainOf(urlHost(web));
    return !host.isEmpty() && isSafe(url) && (host == domain || host.endsWith('.' + domain));
}
