#include "app/core/unsent_text.h"

#include "app/core/user_key.h"

UnsentText::~UnsentText() {
    if (saving_ && saving_->isActive())
        save();
}

void UnsentText::opened() {
    connect(route_, &Route::isClosingChanged, this, &UnsentText::finish);
    // Other parts of the page may fill in their texts only after this one.
    QMetaObject::invokeMethod(this, &UnsentText::find, Qt::QueuedConnection);
}

void UnsentText::find() {
    auto& preferences = app<Preferences>();
    before_ = texts_;
    key_ = userKey(preferences, app<AuthSession>(), QStringLiteral("unsent/%1/").arg(place_));
    saving_.emplace(app<Clock>(), [this] { save(); });
    const QStringList kept = preferences.keys(key_);
    if (kept.isEmpty())
        return;
    key_ = kept.first();
    if (const auto texts = preferences.texts(key_); texts && texts->size() == texts_.size())
        emit found(*texts);
}

void UnsentText::setTexts(const QStringList& texts) {
    if (texts == texts_)
        return;
    texts_ = texts;
    emit textsChanged();
    // Not with each key: all preferences are written together.
    if (saving_ && !saving_->isActive())
        saving_->once(1s);
}

void UnsentText::finish() {
    if (!saving_)
        return;
    if (!route_->wasTakenAway())
        texts_ = *before_;
    save();
    saving_.reset();
}

void UnsentText::save() {
    auto& preferences = app<Preferences>();
    if (texts_ == before_)
        preferences.remove(key_);
    else
        preferences.set(key_, Json(texts_));
}
