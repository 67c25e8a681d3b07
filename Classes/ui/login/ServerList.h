#pragma once

#include "Classes/object/Features.h"
#include "Classes/widgets/TableView.h"

// A long name takes two lines: on one its letters would get too small to read.
void showAreaName(Label& label, const std::string& name);

// One server area.
class ServerItemCell : public ListRow {
public:
    static Ref<ServerItemCell> create() { return make<ServerItemCell>(); }
    void bind(Binder& layout) override;

    void onInit(gameobject::Server* server, int number);
    void press(bool pressed);
    void choose() { _button->activate(); }

private:
    void selectArea();

    Ref<gameobject::Server> _server;
    Ref<Label> _buttonTTF, _buttonTTF1;
    Ref<MenuItem> _button;
};

// Server areas, two to a row. The list itself takes the touches, so that it can also be drawn by its buttons.
class ServerList : public Layer, public ListSource, public ListDelegate {
public:
    static Ref<ServerList> create() { return createWithInit<ServerList>(); }
    void onEnter() override;

    void setServers(gameobject::List<gameobject::Server> servers);
    void listreload();

    int rowCount(ListView*) override { return int(_servers.size()); }
    Size rowSize(ListView*) override { return {280, 90}; }
    Ref<ListRow> rowAt(ListView* list, int index) override;
    void rowTouched(ListView*, ListRow* row) override;
    void rowPressed(ListView*, ListRow* row) override;
    void rowReleased(ListView*, ListRow* row) override;

private:
    gameobject::List<gameobject::Server> _servers;
    Ref<TableView> _tableView;
};
