#pragma once

#include <memory>

/// While one of these is there, the screen neither sleeps nor locks itself. Several may overlap.
class KeepAwake {
public:
    KeepAwake();
    ~KeepAwake();
    KeepAwake(const KeepAwake&) = delete;
    KeepAwake& operator=(const KeepAwake&) = delete;

private:
    struct Request;
    std::shared_ptr<Request> request_;
};
