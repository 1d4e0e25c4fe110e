#pragma once

#include <QElapsedTimer>
#include <QQuickItem>

/// Notes how long each frame of its window takes while it runs.
class FrameMeter : public QQuickItem {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(bool isRunning READ isRunning WRITE setRunning NOTIFY isRunningChanged)

public:
    bool isRunning() const { return isRunning_; }
    void setRunning(bool running);

    /// Median, 95th percentile and worst of the frames so far.
    Q_INVOKABLE QString report() const;

signals:
    void isRunningChanged();

private:
    bool isRunning_ = false;
    QElapsedTimer sinceLast_;
    std::vector<double> milliseconds_;
};
