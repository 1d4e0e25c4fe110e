#pragma once

#include "app/core/app_context.h"

#include <QQmlEngine>
#include <QTemporaryDir>

/// The part of a client that the player needs, with settings of its own that are gone afterwards.
class DemoClient {
public:
    DemoClient();

private:
    QTemporaryDir folder_;

public:
    AppContext context;
    QQmlEngine engine;
};
