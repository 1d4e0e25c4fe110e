#pragma once

class Navigator;

/// "/home".
void addShellPages(Navigator& navigator);
