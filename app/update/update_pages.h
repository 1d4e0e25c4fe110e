#pragma once

class Navigator;

/// "UpdateSheet", which AppUpdate opens.
void addUpdatePages(Navigator& navigator);
