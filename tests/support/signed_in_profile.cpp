/*
 * Signs the demo account in over HTTP at the given origin and keeps the returned tokens and the
 * user name in the folder's preferences.json.
 */
#include "tests/support/signed_in_profile.h"

#include "platform/http/http_client.h"
#include "platform/preferences/preferences.h"
#include "tests/support/wait_for.h"

void writeSignedInProfile(const QString& origin, const QString& folder) {
    SystemClock clock;
    HttpClient http(clock);
    HttpRequest request{.method = "POST",
                        .url = origin + "/token",
                        .body = FormFields{{"username", "demo"}, {"password", "kivora-demo"}}};
    const HttpReply reply = waitFor(http.send(std::move(request)));
    // A body that is not JSON becomes an empty value, so the status check below can still report
    // the reply's text.
    const Json tokens = reply.json().value_or(Json());
    if (reply.status != 200)
        throw Failure(QStringLiteral("the demo account could not sign in: ") + reply.text());
    Preferences preferences(folder + "/preferences.json");
    preferences.set("token", textAt(tokens, "access_token"));
    preferences.set("refresh_token", textAt(tokens, "refresh_token"));
    preferences.set("username", QString("demo"));
}
