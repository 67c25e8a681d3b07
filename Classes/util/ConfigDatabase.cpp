#include "Classes/util/ConfigDatabase.h"
