#include "Classes/widgets/ChoiceList.h"

bool ChoiceList::isChosen(int id) const {
    return std::find(chosen().begin(), chosen().end(), id) != chosen().end();
}

void ChoiceList::setChosen(Ids ids) {
    _rules.chosen = std::move(ids);
    _showsChoice = true;
    reload();
}

SELECT_STATUS ChoiceList::statusOf(int id) const {
    if (_rules.choosing == Choosing::nothing) return SELECT_STATUS::plain;
    if (_showsChoice && isChosen(id)) return SELECT_STATUS::selected;
    const bool isFull = _rules.choosing == Choosing::several && int(chosen().size()) >= _rules.maximum;
    return isFull || (_rules.allowed && !_rules.allowed(id)) ? SELECT_STATUS::notSelectable : SELECT_STATUS::selectable;
}

Ref<ListRow> ChoiceList::rowAt(ListView* list, int index) {
    const auto row = RecordList::rowAt(list, index);
    if (auto* choice = dynamic_cast<ChoiceRow*>(row.get())) choice->setStatus(statusOf(_idOf(recordAt(index))));
    return row;
}

void ChoiceList::rowTouched(ListView*, ListRow* row) {
    const int id = _idOf(recordAt(row->index()));
    switch (statusOf(id)) {
        case SELECT_STATUS::plain:
        case SELECT_STATUS::notSelectable:
            return;
        case SELECT_STATUS::selected:
            if (_rules.choosing == Choosing::one) return;
            std::erase(_rules.chosen, id);
            break;
        case SELECT_STATUS::selectable:
            if (_rules.choosing == Choosing::one) _rules.chosen.clear();
            _rules.chosen.push_back(id);
            _showsChoice = true;
            break;
    }
    reload();
    _changed();
}
