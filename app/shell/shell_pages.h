#pragma once

class Navigator;

/// The home page with the pages of its own.
void addShellPages(Navigator& navigator);
