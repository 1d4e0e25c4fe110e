#pragma once

/// From now on a program that crashes first prints where it was, to its error output. Then it ends as it would
/// have without this.
void printStackOnCrash();
