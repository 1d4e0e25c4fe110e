#pragma once

/// Lets output appear where a developer looks: in the console that the program was started from, else, under
/// a debugger, in one of its own. Everybody else sees none. Called before the application library is loaded,
/// whose streams then begin on the same console.
void ConnectConsole();
