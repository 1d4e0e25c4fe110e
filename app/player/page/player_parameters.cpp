#include "app/player/page/player_parameters.h"

#include <QMetaMethod>

bool PlayerParameters::hostSwitchesEpisodes() const {
    static const QMetaMethod request = QMetaMethod::fromSignal(&PlayerParameters::episodeSwitchRequested);
    return isSignalConnected(request);
}
