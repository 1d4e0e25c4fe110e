#include "app/sources/quark/quark.h"

#include "app/core/app_context.h"
#include "app/sources/quark/quark_drive_client.h"

#include <QStandardPaths>

void addQuark(AppContext& context) {
    const QString olderFile =
        QStandardPaths::writableLocation(QStandardPaths::DocumentsLocation) + QStringLiteral("/quark");
    auto& cache = context.add<QuarkCookieCache>(context.get<Secrets>(), olderFile);
    context.add<QuarkDriveClient>(context.get<HttpClient>(), context.get<AppConfigProvider>(), cache,
                                  context.get<Clock>());
}
