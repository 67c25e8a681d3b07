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
    void setFill(Fill fill);
    Fill fill() const { return _fill; }
    void setDirection(Direction direction) override;

    // Asks everything again and goes to the start.
    virtual void reload();
    ListRow* row(int index) const;  // none when off show
    Ref<ListRow> takeFreeRow();
    const std::vector<Ref<ListRow>>& rowsOnShow() const { return _rows; }
    void reloadRow(int index);

    bool touchBegan(const Touch& touch) override;
    void touchMoved(const Touch& touch) override;
    void touchEnded(const Touch& touch) override;
    void touchCancelled(const Touch& touch) override;
    void onEnter() override;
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

private:
    void markStale() { _stale = true; }
    void refreshIfStale() const;
    void showRows();
    void release(std::size_t place);
    void press(ListRow* row);

    Weak<Object> _sourceOwner;
    ListSource* _source = nullptr;
    Weak<Object> _listDelegateOwner;
    ListDelegate* _listDelegate = nullptr;
    Fill _fill = Fill::bottomUp;
    std::vector<float> _positions;
    std::vector<Ref<ListRow>> _rows;  // in order of their index
    std::vector<Ref<ListRow>> _free;
    Weak<ListRow> _pressed;
    mutable bool _stale = true;
};

}  // namespace engine
