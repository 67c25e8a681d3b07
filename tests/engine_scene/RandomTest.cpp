#include <array>
#include <random>

#include "Fixture.h"
#include "engine/scene/ListView.h"
#include "engine/scene/Menu.h"

using namespace engine;

namespace {

// A forest in which every callback does something rash to a node that it picks. Nothing may crash, leak or leave the
// tree at odds with the stage; the sanitizers watch.
class Forest : public SceneTest {
public:
    struct Rash : Probe, ListSource, ListDelegate {
        explicit Rash(Forest* forest) : forest(forest) {
            entered = left = began = moved = ended = [](Probe* self) { static_cast<Rash*>(self)->act(); };
        }
        ~Rash() override { --forest->alive; }
        void act() { forest->act(); }
        void beat(float) { act(); }
        int rowCount(ListView*) override { return act(), forest->pick(30); }
        Size rowSize(ListView*) override { return {1000, 40}; }
        Ref<ListRow> rowAt(ListView* list, int) override {
            act();
            auto row = list->takeFreeRow();
            return row || forest->pick(9) == 0 ? row : ListRow::create();
        }
        void scrolled(ScrollView*) override { act(); }
        void rowPressed(ListView*, ListRow*) override { act(); }
        void rowReleased(ListView*, ListRow*) override { act(); }
        void rowTouched(ListView*, ListRow*) override { act(); }
        Forest* forest;
    };

    int pick(int below) { return static_cast<int>(random() % static_cast<unsigned>(below)); }

    Ref<Node> any() {
        std::erase_if(known, [](const auto& node) { return !node; });
        return known.empty() ? Ref<Node>(scene) : known[static_cast<std::size_t>(pick(int(known.size())))].lock();
    }

    Ref<Node> grow() {
        auto owner = make<Rash>(this);
        ++alive;
        Ref<Node> made = owner;
        if (const int kind = pick(8); kind == 0) {
            const auto list = ListView::create(owner.get(), {1136, 200});
            list->setDelegate(owner.get());
            owner->add(list);
        } else if (kind == 1) {
            const auto item = MenuItem::create({owner.get(), &Rash::act});
            item->setContentSize({2000, 2000});
            owner->add(Menu::create({item}));
        }
        owner->setTouchPriority(pick(5) - 2, pick(4) == 0);
        owner->setTouchEnabled(pick(2) == 0);
        if (pick(2) == 0) owner->schedule(&Rash::beat, 0.05f);
        known.push_back(made);
        return made;
    }

    void act() {
        if (depth >= 4 || budget <= 0) return;
        ++depth;
        --budget;
        const Ref<Node> one = any(), other = any();
        auto* rash = dynamic_cast<Rash*>(one.get());
        switch (pick(18)) {
            case 0:
            case 1:
            case 2:
                if (alive < 150) one->add(grow(), pick(3) - 1);
                break;
            case 3:
                one->removeFromParent(pick(2) == 0);
                break;
            case 4:
                if (one != scene) one->removeAll(pick(2) == 0);
                break;
            case 5:
                if (one != scene) other->add(one);
                break;
            case 6:
                one->setZ(pick(3));
                break;
            case 7:
                if (rash) {
                    one->run(
                        sequence({wait(0.02f), call(rash, &Rash::act), moveBy(0.1f, {1, 1}), call(rash, &Rash::act)}));
                }
                break;
            case 8:
                one->stopActions();
                break;
            case 9:
                if (rash) rash->setTouchEnabled(!rash->isTouchEnabled());
                break;
            case 10:
                if (rash) rash->setTouchPriority(pick(9), pick(3) == 0);
                break;
            case 11:
                for (const auto& child : std::vector(one->children())) {
                    if (const auto list = cast<ListView>(child)) list->reload();
                }
                break;
            case 12:
                touch();
                break;
            case 13:
                if (pick(20) == 0) stage.show(scene);
                break;
            case 14:
                if (rash) rash->unscheduleAll();
                break;
            case 15:
                kept[static_cast<std::size_t>(pick(int(kept.size())))] = one;
                break;
            default:
                if (alive < 150) scene->add(grow());
        }
        --depth;
    }

    void touch() {
        auto& touches = stage.touches();
        const Vec2 point{100, pick(2) == 0 ? 100.0f : 150.0f};
        const int finger = pick(3);
        switch (pick(5)) {
            case 0:
            case 1:
                return touches.began(finger, point);
            case 2:
                return touches.moved(finger, point);
            case 3:
                return touches.ended(finger, point);
            default:
                return pick(5) == 0 ? touches.cancelAll() : touches.cancelled(finger);
        }
    }

    static void expectSound(const Node& node) {
        int z = std::numeric_limits<int>::min();
        for (const auto& child : node.children()) {
            ASSERT_EQ(child->parent(), &node);
            ASSERT_EQ(child->isOnStage(), node.isOnStage());
            ASSERT_GE(child->z(), z);
            z = child->z();
            expectSound(*child);
        }
    }

    std::mt19937 random;
    std::vector<Weak<Node>> known;
    std::array<Ref<Node>, 10> kept;  // screens that live on off the stage
    int depth = 0, budget = 0, alive = 0;
};

TEST_F(Forest, StandsRashCallbacks) {
    for (unsigned seed = 1; seed <= 60; ++seed) {
        SCOPED_TRACE(seed);
        random.seed(seed);
        for (int frame = 0; frame < 60; ++frame) {
            budget = 60;
            act();
            touch();
            stage.update(Stage::frameInterval);
            budget = 0;
            expectSound(*scene);
            if (HasFatalFailure()) return;
        }
        stage.touches().cancelAll();
        scene->removeAll();
        kept = {};
        known.clear();
        EXPECT_EQ(alive, 0) << "somebody keeps what was removed";
    }
}

}  // namespace
