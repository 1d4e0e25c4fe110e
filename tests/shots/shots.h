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
    /// What else it takes to get there.
    std::function<void(AppContext&)> prepare = {};
};

/// Every screen that a person can reach. A feature that adds one adds it here.
const std::vector<Shot>& shots();
