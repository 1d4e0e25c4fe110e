/*
 * Keeps a list model of running reactions, each with an animation from 0 to 1 that reports its
 * progress to QML. add appends a row and starts the animation; its end comes back through the
 * event loop to remove, which takes the row out. Rows change between the begin and end calls, and
 * countChanged follows once the list is settled.
 */
#include "app/ui/room/floating_reactions.h"

FloatingReaction::FloatingReaction(QString emoji, double startX, double sway, int milliseconds)
    : emoji_(std::move(emoji))
    , startX_(startX)
    , sway_(sway) {
    way_.setStartValue(0.0);
    way_.setEndValue(1.0);
    way_.setDuration(milliseconds);
    connect(&way_, &QVariantAnimation::valueChanged, this, &FloatingReaction::progressChanged);
    connect(&way_, &QVariantAnimation::finished, this, &FloatingReaction::finished);
    way_.start();
}

bool FloatingReactions::add(const QString& emoji, double startX, double sway, int milliseconds) {
    constexpr int most = 20;
    if (count() >= most)
        return false;
    beginInsertRows({}, count(), count());
    reactions_.push_back(std::make_unique<FloatingReaction>(emoji, startX, sway, milliseconds));
    FloatingReaction* reaction = reactions_.back().get();
    // The unique_ptr owns the reaction, so the garbage collector of QML must not delete it too.
    QJSEngine::setObjectOwnership(reaction, QJSEngine::CppOwnership);
    endInsertRows();
    // Not from within its own animation, which must not destroy itself.
    connect(
        reaction, &FloatingReaction::finished, this, [this, reaction] { remove(reaction); },
        Qt::QueuedConnection);
    emit countChanged();
    return true;
}

QVariant FloatingReactions::data(const QModelIndex& index, int role) const {
    if (!index.isValid() || role != Qt::UserRole)
        return {};
    return QVariant::fromValue(reactions_[index.row()].get());
}

void FloatingReactions::remove(FloatingReaction* reaction) {
    const auto found = std::find_if(reactions_.begin(), reactions_.end(),
                                    [reaction](const auto& each) { return each.get() == reaction; });
    const int row = int(found - reactions_.begin());
    beginRemoveRows({}, row, row);
    // Held until the function returns, so views can still reach the reaction while its row is
    // being removed.
    const std::unique_ptr<FloatingReaction> gone = std::move(*found);
    reactions_.erase(found);
    endRemoveRows();
    emit countChanged();
}
