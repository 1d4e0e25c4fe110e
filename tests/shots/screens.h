#pragma once

#include <QVariantMap>

#include <vector>

/// One picture of the client. A page is opened through the Navigator over the root page; without one the
/// root page itself is drawn.
struct Screen {
    /// The file's name.
    QString name;
    QString page;
    QVariantMap arguments;
    bool isSignedIn = true;
};

/// Every screen that a person can reach. A feature that adds one adds it here.
const std::vector<Screen>& screens();
