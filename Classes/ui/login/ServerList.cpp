#include "Classes/ui/login/ServerList.h"

#include "Classes/ui/login/GameBeginningLayer.h"
#include "engine/base/Utf8.h"

void showAreaName(Label& label, const std::string& name) {
    constexpr std::size_t mostOnOneLine = 8;
    constexpr float twoLines = 48;
    const bool isLong = engine::charactersOf(name).size() > mostOnOneLine;
    label.setRoom({label.room().width, isLong ? twoLines : 0});
    label.setText(name);
}

void ServerItemCell::bind(Binder& layout) {
    layout.member("_buttonTTF", _buttonTTF).member("_buttonTTF1", _buttonTTF1).member("_button", _button);
    layout.handler("selectArea:", &ServerItemCell::selectArea);
}

void ServerItemCell::onInit(gameobject::Server* server, int) {
    _server = server;
    showAreaName(*_buttonTTF, server->getName());
    _buttonTTF1->setText(std::to_string(server->getAID()));
}

void ServerItemCell::press(bool pressed) {
    if (pressed)
        _button->select();
    else
        _button->unselect();
}

void ServerItemCell::selectArea() {
    if (auto* login = GameBeginningLayer::getInstance()) login->selectAreaItem(_server.get(), _server->getAID());
}

void ServerList::onEnter() {
    Layer::onEnter();
    if (!_tableView) {
        _tableView = TableView::create(this, contentSize(), ScrollView::Direction::vertical, true, 2);
        _tableView->setFill(ListView::Fill::topDown);
        _tableView->setDelegate(this);
        add(_tableView);
    }
    listreload();
}

void ServerList::setServers(gameobject::List<gameobject::Server> servers) {
    _servers = std::move(servers);
    listreload();
}

void ServerList::listreload() {
    if (_tableView) _tableView->reload();
}

Ref<ListRow> ServerList::rowAt(ListView* list, int index) {
    auto row = cast<ServerItemCell>(list->takeFreeRow());
    if (!row) row = util::Tool::openCCBAs<ServerItemCell>("ServerItemCell.ccbi");
    if (row) row->onInit(_servers[std::size_t(index)].get(), index + 1);
    return row;
}

void ServerList::rowTouched(ListView*, ListRow* row) {
    if (const auto cell = dynamic_cast<ServerItemCell*>(row)) cell->choose();
}

void ServerList::rowPressed(ListView*, ListRow* row) {
    if (const auto cell = dynamic_cast<ServerItemCell*>(row)) cell->press(true);
}

void ServerList::rowReleased(ListView*, ListRow* row) {
    if (const auto cell = dynamic_cast<ServerItemCell*>(row)) cell->press(false);
}
