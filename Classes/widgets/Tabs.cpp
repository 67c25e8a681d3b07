#include "Classes/widgets/Tabs.h"

void Tabs::choose(const Ref<MenuItem>& button) {
    for (const Tab& tab : _tabs) {
        const bool chosen = tab.button == button;
        tab.button->setEnabled(!chosen);
        if (chosen)
            tab.button->select();
        else
            tab.button->unselect();
        for (const auto& node : tab.content) node->setVisible(chosen);
    }
}
