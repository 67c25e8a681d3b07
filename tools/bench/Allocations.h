#pragma once

#include <cstddef>

// How often the program has taken memory from the heap so far. Always 0 in sanitized builds: the address sanitizer
// needs the functions that count for itself.
std::size_t heapAllocations();
