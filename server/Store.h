#pragma once

#include "server/Fields.h"

// What a player has drawn and bought. What counts for a day begins anew with the next one.
namespace server {

struct Draw {
    static constexpr int freeADay = 3, coolDown = 600;  // for gold; after the last one he waits for midnight
    static constexpr int crystalCoolDown = 48 * 3600;

    int times = 0;                        // free ones for gold today
    int drawTimes = 0, tenDrawTimes = 0;  // for crystals today
    Until special, ultimate;              // the next free ones, for gold and for crystals
    bool welcomed = false;                // has made his first one for crystals
    void fields(auto& f) {
        f("times", times)("special", special)("ultimate", ultimate);
        f("drawTimes", drawTimes)("tenDrawTimes", tenDrawTimes).own("welcomed", welcomed);
    }
};

struct Store {
    Draw draw;
    std::map<int, int> bought;  // today, by goods

    void fields(auto& f) { f("draw", draw)("bought", bought); }
    void catchUp() {
        draw.special.atMost(24 * 3600);
        draw.ultimate.atMost(Draw::crystalCoolDown);
    }
    void beginDay() {
        draw.times = draw.drawTimes = draw.tenDrawTimes = 0;
        bought.clear();
    }
};

}  // namespace server
