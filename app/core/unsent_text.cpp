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
    if (const auto texts = preferences.texts(key_))
        bringBack(*texts);
}

void UnsentText::bringBack(const QStringList& kept) {
    const qsizetype count = texts_.size();
    if (kept.size() != count && kept.size() != 2 * count)
        return;
    const QStringList texts = kept.first(count);
    // What had stood there: nothing of that comes with something new, nor from older versions.
    const QStringList before = kept.sliced(count);
    if (before.isEmpty() || before == texts_) {
        for (qsizetype i = 0; i < qsizetype(entries_.size()); ++i)
            entries_[size_t(i)].value.write(entries_[size_t(i)].holder, texts[i]);
        emit found(texts);
    } else if (texts != texts_) {
        // One half of each would make something that nobody wanted.
        tellOfNewer(app<Notices>(), false);
    }
    // What is not back by now never comes, neither next time nor over the next edit.
    save();
}

void UnsentText::tellOfNewer(Notices& notices, bool isRestBack) {
    notices.showSnackBar(isRestBack ? QStringLiteral("这里已有新的改动，上次没有保存的修改只恢复了一部分")
                                    : QStringLiteral("这里已有新的改动，上次没有保存的修改未恢复"));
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
        preferences.set(key_, Json(isNew_ ? texts_ : texts_ + *before_));
}
