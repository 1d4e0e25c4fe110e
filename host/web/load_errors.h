#pragma once

/// Indices into the list of errors that the client knows.
constexpr int unexpectedError = 16;
int loadError(int domain, int code);
