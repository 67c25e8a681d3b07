#pragma once

#include "engine/scene/ScrollView.h"

namespace engine {

class ListView;

class ListRow : public Node {
public:
    static constexpr int none = -1;
    static Ref<ListRow> create() { return make<ListRow>(); }
    void setIndex(int index) { _index = index; }
    int index() const { return _index; }
    // Called when the row goes to the free queue.
    virtual void reset() { _index = none; }

private:
    int _index = none;
};

// Where a list's rows come from. Sizes are asked before a row is built.
class ListSource {
public:
    virtual int rowCount(ListView* list) = 0;
    virtual Size rowSize(ListView* list) = 0;
    virtual Size rowSizeAt(ListView* list, int) { return rowSize(list); }
    // A new row, one from list->takeFreeRow(), or one that the source keeps.
    virtual Ref<ListRow> rowAt(ListView* list, int index) = 0;

protected:
    ~ListSource() = default;
};

class ListDelegate : public ScrollDelegate {
public:
    virtual void rowTouched(ListView*, ListRow*) {}  // released without a drag
    virtual void rowPressed(ListView*, ListRow*) {}
    virtual void rowReleased(ListView*, ListRow*) {}  // no longer pressed: release or drag

protected:
    ~ListDelegate() = default;
};

// Rows that exist only while they show. A new list shows its rows without a reload.
class ListView : public ScrollView {
public:
    enum class Fill { topDown, bottomUp };

    // The source is an object that may go at any time; the list is then empty.
    template <class T>
    static Ref<ListView> create(T* source, Size viewSize) {
        auto list = make<ListView>();
        list->setSource(source);
        return list->init(viewSize, nullptr) ? list : nullptr;
    }
    bool init(Size viewSize, Ref<Node> content) override;
    using ScrollView::init;

    template <class T>
    void setSource(T* source) {
        _sourceOwner = source;
        _source = source;
        markStale();
    }
    template <class T>
    void setDelegate(T* delegate) {
        ScrollView::setDelegate(delegate);
        _listDelegateOwner = delegate;
        _listDelegate = delegate;
    }
    void setDelegate(std::nullptr_t) {
        ScrollView::setDelegate(nullptr);
        _listDelegateOwner = nullptr;
    }
    void setFill(Fill fill);
    Fill fill() const { return _fill; }
    void setDirection(Direction direction) override;
    void setContentSize(Size size) override;

    // Asks everything again and goes to the start.
    virtual void reload();
    ListRow* row(int index) const;  // null when off show
    int rowCount() const;
    Ref<ListRow> takeFreeRow();
    const std::vector<Ref<ListRow>>& rowsOnShow() const;  // in order of their index
    void reloadRow(int index);

    bool touchBegan(const Touch& touch) override;
    void touchMoved(const Touch& touch) override;
    void touchEnded(const Touch& touch) override;
    void touchCancelled(const Touch& touch) override;
    void onEnter() override;
    void onExit() override;
    void visit(Renderer& renderer, const Transform& parentToWorld) override;

protected:
    ListSource* source() const { return _sourceOwner ? _source : nullptr; }
    // The geometry; a grid replaces it. Offsets are places in the content; -1 is no row. The two without the top-down
    // flip count from the content's start.
    virtual void updateContentSize();
    virtual void updatePositions();
    virtual Vec2 offsetOf(int index) const;
    virtual Vec2 offsetOfUnflipped(int index) const;
    virtual int indexAt(Vec2 offset) const;
    virtual int indexAtUnflipped(Vec2 offset) const;
    void offsetChanged() override;
    void prepare() const override;
    // Everything is asked again, at the latest before the next drawing; then the list stands at its start, unless code
    // sets an offset meanwhile. For whoever changes what the geometry depends on.
    void markStale();

private:
    Vec2 startOffset() const;
    void refresh();
    void refreshLater();
    void showRows();
    void arrangeRows();
    void addRow(int index);
    void release(std::size_t place);
    void press(ListRow* row);
    template <class... A>
    void tell(void (ListDelegate::*what)(ListView*, A...), A... arguments);

    Weak<Object> _sourceOwner;
    ListSource* _source = nullptr;
    Weak<Object> _listDelegateOwner;
    ListDelegate* _listDelegate = nullptr;
    Fill _fill = Fill::bottomUp;
    std::vector<float> _positions;
    std::vector<Ref<ListRow>> _rows;  // in order of their index
    std::vector<Ref<ListRow>> _free;
    Weak<ListRow> _pressed;
    mutable bool _sizesStale = true;
    mutable bool _measuring = false;  // the source is being asked for sizes
    bool _rowsStale = true;
    bool _atStart = true;     // and stays there when sizes change
    bool _arranging = false;  // rows come and go; what their callbacks ask for is done afterwards
    bool _disturbed = false;  // they have asked for something
    bool _refreshesLater = false;
};

}  // namespace engine
