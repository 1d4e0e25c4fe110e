#pragma once

#include "app/player/demo/demo_client.h"
#include "platform/async/task.h"

class QQuickWindow;

/// Plays a film and draws the player in its states, each as a PNG file in the folder.
Task<> drawPlayer(DemoClient* client, QQuickWindow* window, QString film, QString folder);
