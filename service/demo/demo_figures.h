#pragma once

class Database;

/// Two months in which people registered, came back, opened rooms, talked and had their troubles, up to this
/// moment. Days that have their figures keep them.
void addDemoFigures(Database& database);
