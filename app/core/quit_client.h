#pragma once

/// Ends the client from the event loop, after whoever asks has returned. The only way to do so: it also works
/// where a host runs the loop and owns the window.
void quitClient();
