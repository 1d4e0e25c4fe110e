#pragma once

#include <QObject>

/// Ends words that an input method is composing as a person expects it. App-wide.
///
/// A click writes the word before any button hears of it, which may wait for just that. A word that was given
/// up with Esc does not come back when its field is left: some input methods still hold it and would write
/// it.
class ComposedWords : public QObject {
    Q_OBJECT

public:
    ComposedWords();

protected:
    bool eventFilter(QObject* receiver, QEvent* event) override;

private:
    bool isGivenUp_ = false;
};
