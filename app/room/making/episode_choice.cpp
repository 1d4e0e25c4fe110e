/*
 * Keeps the chosen positions, with each change going through setChosen(), which sorts them and
 * fills an empty choice where the flags ask for it.
 */
#include "app/room/making/episode_choice.h"

#include <numeric>

void EpisodeChoice::setChosen(const QList<int>& chosen) {
    chosen_ = chosen;
    if (!isInClickOrder)
        std::sort(chosen_.begin(), chosen_.end());
    if (chosen_.isEmpty() && isNeverEmpty)
        chosen_ = {0};
    emit changed();
}

void EpisodeChoice::toggle(int index) {
    QList<int> chosen = chosen_;
    // With isNeverEmpty, taking 2 from {2} ends as {0}, and taking 0 from {0} changes nothing.
    if (!chosen.removeOne(index)) {
        if (chosen.size() == mostPossible())
            return;
        chosen.append(index);
    }
    setChosen(chosen);
}

void EpisodeChoice::chooseAll() {
    QList<int> all(mostPossible());
    std::iota(all.begin(), all.end(), 0);
    setChosen(all);
}
