#pragma once

#include <array>
#include <functional>
#include <optional>
#include <string>

/// The random key that encrypts the client's secrets.
using Key = std::array<unsigned char, 32>;

/// The key of that name from the system's secret store, made and kept there at first use. None when the
/// machine has no secret store, or none that the person opens: a key is never kept in the clear.
///
/// Blocks for two seconds at most, except while the system asks the person to unlock their key ring. It asks
/// as soon as `untilMayAsk` is over, which need not return at once; that runs on another thread.
std::optional<Key> loadOrCreateKey(
    const std::string& name, std::function<void()> untilMayAsk = [] {});
