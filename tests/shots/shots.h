#pragma once

#include "app/core/app_context.h"

#include <QVariantMap>

#include <vector>

/// One picture of the client. A page is opened through the Navigator over the root page; without one the
/// root page itself is drawn.
struct Shot {
    /// The file's name.
    QString name;
    QString page;
    QVariantMap arguments;
    bool isSignedIn = true;
    /// Somebody else of the demo, where others see another page.
    QString user = QStringLiteral("demo");
    /// What else it takes to get there.
    std::function<void(AppContext&)> prepare = {};
};

/// Every screen that a person can reach.
const std::vector<Shot>& shots();

/// The screens of one feature, each feature's in a file of its own in screens/:
///
///     const ScreensOfFeature screens([]() -> std::vector<Shot> {
///         return {{.name = "diary", .page = "DiaryPage"}};
///     });
///
/// They are made when they are first asked for: by then the local service runs.
class ScreensOfFeature {
public:
    explicit ScreensOfFeature(std::vector<Shot> (*make)());
};

/// The address of a file that comes with the local service.
QString demoMedia(const char* file);

/// A room of the demo, as the service describes it.
QVariantMap demoRoom();
