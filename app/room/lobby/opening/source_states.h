#pragma once

#include <QObject>

#include <optional>

/// What the sources have to say about themselves on the pages that lead to them. App-wide; each source keeps
/// its own value up to date.
class SourceStates : public QObject {
    Q_OBJECT

public:
    /// None until the rule plugins have been read.
    std::optional<int> pluginCount() const { return pluginCount_; }
    void setPluginCount(int count) {
        pluginCount_ = count;
        emit changed();
    }
    bool isMediaServerConnected() const { return isMediaServerConnected_; }
    void setMediaServerConnected(bool isConnected) {
        isMediaServerConnected_ = isConnected;
        emit changed();
    }

signals:
    void changed();

private:
    std::optional<int> pluginCount_;
    bool isMediaServerConnected_ = false;
};
