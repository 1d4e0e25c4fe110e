#pragma once

#include <QString>

class AppContext;

/// An outside service that the client asks by itself, such as a drive or a video site. What tells its links
/// apart is another thing: VideoSource::domains.
struct OutsideHost {
    /// Under this name the configuration of our own service may name another address, in "hosts"; so a demo
    /// leads to stand-ins.
    const char* name;
    /// The public one: "https://drive.example", without a slash at its end.
    const char* address;
};

/// Where it is to be asked now; read it anew for each request. One that would send secrets in the clear is
/// ignored.
QString addressOf(const AppContext& context, const OutsideHost& host);
