#pragma once

#include <string>
#include <vector>

// What a road measures. Each figure is printed beside what it may be, and one that misses its limit fails the play at
// its end. Processor time hardly feels what else the machine does.
namespace engine::measures {

using Words = std::vector<std::string>;

// "weigh home 2 15": what the picture costs to draw, beside the floors and batches that it may take.
std::string weigh(const Words& words);
// "watch" begins, "took map 100 50" tells how long the main thread has worked since, and in the worst frame; that one
// may still come within a second. Without "watch" it counts from the program's start.
std::string watch(const Words& words);
std::string took(const Words& words);
// "idle home 30": percent of a core when the player does nothing.
std::string idle(const Words& words);
// "memory after_a_battle 220": megabytes.
std::string memory(const Words& words);

void begin();
// What went wrong: how many figures have missed their limits since the beginning.
std::string missed();

// A frame has passed. What was done between frames, such as handing out a touch, counts with the next one.
void frameEnded();
// Whether frames count: each is drawn then.
bool isWatching();

}  // namespace engine::measures
