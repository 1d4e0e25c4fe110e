#pragma once

#include <QDeadlineTimer>
#include <QHash>

/// Codes and passwords can be guessed by whoever may try them all. Who has been wrong ten times in a minute
/// waits for a minute.
class WrongTries {
public:
    /// Refuses while the account has to wait.
    void refuseTooMany(qint64 userId) const;
    void count(qint64 userId);
    void forget(qint64 userId) { tries_.remove(userId); }

private:
    struct Tries {
        int number = 0;
        QDeadlineTimer minute;
    };
    QHash<qint64, Tries> tries_;
};
