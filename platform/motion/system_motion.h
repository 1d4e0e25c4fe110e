#pragma once

#include <functional>
#include <memory>

/// What the person told the system about motion, followed for as long as this lives. Calls on its own thread.
class SystemMotion {
public:
    virtual ~SystemMotion() = default;
    using Told = std::function<void(bool isReduced)>;

    /// Tells it once it is known, and again whenever it changes. Null where nobody can be asked.
    static std::unique_ptr<SystemMotion> watch(Told told);
};
