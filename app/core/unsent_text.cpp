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
    if (form_)
        followForm();
    before_ = texts_;
    key_ = userKey(preferences, app<AuthSession>(), QStringLiteral("unsent/%1/").arg(place_));
    saving_.emplace(app<Clock>(), [this] { save(); });
    const QStringList kept = preferences.keys(key_);
    if (kept.isEmpty())
        return;
    key_ = kept.first();
    const auto texts = preferences.texts(key_);
    if (!texts || texts->size() != texts_.size())
        return;
    for (qsizetype i = 0; i < qsizetype(entries_.size()); ++i)
        entries_[size_t(i)].value.write(entries_[size_t(i)].holder, texts->at(i));
    emit found(*texts);
}

void UnsentText::followForm() {
    const QMetaMethod reader = metaObject()->method(metaObject()->indexOfMethod("readForm()"));
    const auto add = [&](QObject* holder, const QMetaProperty& value) {
        entries_.push_back({holder, value});
        connect(holder, value.notifySignal(), this, reader, Qt::UniqueConnection);
    };
    const QMetaObject* kind = form_->metaObject();
    for (int i = 0; i < kind->propertyCount(); ++i) {
        const QMetaProperty property = kind->property(i);
        const int type = property.typeId();
        if (auto* field = property.read(form_).value<QObject*>()) {
            const int text = field->metaObject()->indexOfProperty("text");
            if (text >= 0)
                add(field, field->metaObject()->property(text));
        } else if (property.isWritable() && property.hasNotifySignal() &&
                   (type == QMetaType::QString || type == QMetaType::Int || type == QMetaType::Bool)) {
            add(form_, property);
        }
    }
    readForm();
}

void UnsentText::readForm() {
    QStringList texts;
    for (const auto& [holder, value] : entries_)
        texts.append(value.read(holder).toString());
    setTexts(texts);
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
