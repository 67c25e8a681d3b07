#pragma once

#include <functional>
#include <string>
#include <vector>

// What a road measures. Each figure is printed beside what it may be, and one that misses its limit fails the play at
// its end. Limits count in floors: what the same costs an empty screen with one background, here and now.
namespace engine::measures {

using Words = std::vector<std::string>;

// "weigh home 2 15": what the picture costs to draw, beside the floors and batches that it may take.
std::string weigh(const Words& words);
// "watch" begins, "took map 8 5" tells how long the game has taken since, and in the worst frame; that one may still
// come within a second. Without "watch" it counts from the program's start.
std::string watch(const Words& words);
std::string took(const Words& words);
// "idle home 1.5": for each frame, when the player does nothing.
std::string idle(const Words& words);
// "memory after_a_battle 220": megabytes.
std::string memory(const Words& words);

void begin();
// What went wrong: how many figures have missed their limits since the beginning.
std::string missed();

// The same in milliseconds, medians of some rounds.
double floorToOpen();  // of ownTime()
double floorToDraw();  // of processorTime()

// Milliseconds in which the game goes on or waits for disks and locks, as if it had the machine for itself.
double ownTime();
// Of all threads.
double processorTime();
// Waits for something that players don't wait for, or that others do: it doesn't count.
void aside(const std::function<void()>& wait);
// A frame has passed. What was done between frames, such as handing out a touch, counts with the next one.
void frameEnded();
// Whether frames count: each is drawn then.
bool isWatching();

}  // namespace engine::measures
