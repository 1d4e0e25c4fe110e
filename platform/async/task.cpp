#include "platform/async/task.h"
