#pragma once

// The areas that were logged in to last, newest first; 0 is none.
namespace recentservers {

struct Areas {
    int first = 0, second = 0;
};
Areas read();
void remember(int area);

}  // namespace recentservers
