#pragma once

/// Whether the player library can be loaded. No function of it may be called otherwise.
bool isMpvInstalled();

/// The libraries underneath print nothing by themselves any more.
void silenceDecoders();
