/*
 * Tracks one load by numbering its runs: begin() and reset() both raise newest_, so the result of
 * an older run is dropped.
 */
#include "app/ui/lists/loading.h"

#include "platform/text/log.h"

int Loading::begin() {
    isLoading_ = true;
    errorText_.clear();
    const int mine = ++newest_;
    emit changed();
    return mine;
}

void Loading::end(bool isTaken, const QString& problem) {
    isLoading_ = false;
    isThere_ = isThere_ || isTaken;
    if (!isTaken)
        logLine(QStringLiteral("加载失败: ") + problem);
    if (!isThere_)
        errorText_ = problem;
    emit changed();
    // A cancelled run brings an empty problem and so raises no refreshFailed.
    if (isThere_ && !problem.isEmpty())
        emit refreshFailed(problem);
}

void Loading::reset() {
    ++newest_;
    isLoading_ = true;
    isThere_ = false;
    errorText_.clear();
    emit changed();
}
