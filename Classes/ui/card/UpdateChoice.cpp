#include "Classes/ui/card/UpdateChoice.h"

#include "Classes/ui/card/HerosUpdate.h"

void UpdateChoice::bind(Binder& layout) {
    PopUp::bind(layout);
    layout.handler("choiceQ1:", &UpdateChoice::choose<1>)
        .handler("choiceQ2:", &UpdateChoice::choose<2>)
        .handler("choiceQ3:", &UpdateChoice::choose<3>)
        .handler("choiceQ4:", &UpdateChoice::choose<4>);
}

template <int quality>
void UpdateChoice::choose() {
    if (const auto page = _page.lock()) page->autoChoice(quality);
    close();
}
