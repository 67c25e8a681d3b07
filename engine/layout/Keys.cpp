#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/base/Json.h"
#include "engine/layout/Properties.h"
#include "engine/layout/ReadValue.h"
#include "engine/layout/Sequences.h"
#include "engine/scene/Stage.h"

namespace engine::layout {

namespace {

constexpr float longest = 3600;

struct Numbers {
    float at[3] = {};
};

// Properties that run evenly from key to key.
struct Channel {
    const char* name;
    bool (*read)(const Json::Value&, Size parent, Numbers&);
    void (*set)(Node&, const Numbers&);
};
std::uint8_t toByte(float value) {
    return static_cast<std::uint8_t>(std::lround(value));
}
const Channel channels[] = {
    {"at",
     [](const Json::Value& json, Size parent, Numbers& numbers) {
         Lengths lengths;
         if (!read(json, lengths)) return false;
         numbers = {{lengths.x.of(parent.width), lengths.y.of(parent.height)}};
         return true;
     },
     [](Node& node, const Numbers& numbers) {
         node.setPosition({numbers.at[0], numbers.at[1]});
     }},
    {"scale",
     [](const Json::Value& json, Size, Numbers& numbers) {
         Scale scale;
         const bool fine = read(json, scale);
         numbers = {{scale.x, scale.y}};
         return fine;
     },
     [](Node& node, const Numbers& numbers) { node.setScale(numbers.at[0], numbers.at[1]); }},
    {"rotation", [](const Json::Value& json, Size, Numbers& numbers) { return read(json, numbers.at[0]); },
     [](Node& node, const Numbers& numbers) { node.setRotation(numbers.at[0]); }},
    {"opacity",
     [](const Json::Value& json, Size, Numbers& numbers) {
         std::uint8_t opacity = 0;
         const bool fine = read(json, opacity);
         numbers.at[0] = opacity;
         return fine;
     },
     [](Node& node, const Numbers& numbers) { node.setOpacity(toByte(numbers.at[0])); }},
    {"color",
     [](const Json::Value& json, Size, Numbers& numbers) {
         Color color;
         const bool fine = read(json, color);
         numbers = {{float(color.r), float(color.g), float(color.b)}};
         return fine;
     },
     [](Node& node, const Numbers& numbers) {
         node.setColor({toByte(numbers.at[0]), toByte(numbers.at[1]), toByte(numbers.at[2])});
     }},
};

template <class V>
struct Key {
    float time;
    V value;
};

class EvenTrack : public Track {
public:
    EvenTrack(Node& node, const Channel& channel, std::vector<Key<Numbers>> keys)
        : _node(&node), _channel(channel), _keys(std::move(keys)) {}
    void apply(RestingPlaces&, Moment moment) override {
        const Ref<Node> node = _node.lock();
        if (!node) return;
        const auto next =
            std::find_if(_keys.begin(), _keys.end(), [&](const auto& key) { return key.time > moment.time; });
        if (next == _keys.begin()) return _channel.set(*node, next->value);
        const auto& before = *(next - 1);
        if (next == _keys.end()) return _channel.set(*node, before.value);
        const float part = (moment.time - before.time) / (next->time - before.time);
        Numbers now;
        for (int i = 0; i < 3; ++i) now.at[i] = before.value.at[i] + (next->value.at[i] - before.value.at[i]) * part;
        _channel.set(*node, now);
    }

private:
    Weak<Node> _node;
    const Channel& _channel;
    std::vector<Key<Numbers>> _keys;
};

// Properties that change at the key. Each change is made once, so that code may have its say in between.
template <class V>
class StepTrack : public Track {
public:
    StepTrack(Node& node, void (*set)(Node&, const V&), std::vector<Key<V>> keys)
        : _node(&node), _set(set), _keys(std::move(keys)) {}
    void begin(RestingPlaces&) override { _shown = nullptr; }
    void apply(RestingPlaces&, Moment moment) override {
        const Ref<Node> node = _node.lock();
        const Key<V>* now = &_keys.front();
        for (const auto& key : _keys)
            if (key.time <= moment.time) now = &key;
        if (node && std::exchange(_shown, now) != now) _set(*node, now->value);
    }

private:
    Weak<Node> _node;
    void (*_set)(Node&, const V&);
    std::vector<Key<V>> _keys;
    const Key<V>* _shown = nullptr;
};

// [[0, value], [0.5, value]], in order of time.
template <class V, class F>
bool readKeys(const Json::Value& json, Sequence& sequence, std::vector<Key<V>>& keys, F&& readOne) {
    if (!json.isArray() || json.empty()) return false;
    for (const auto& pair : json) {
        Key<V> key{};
        if (!pair.isArray() || pair.size() != 2 || !read(pair[0], key.time) || !readOne(pair[1], key.value))
            return false;
        if (key.time < 0 || key.time > longest || (!keys.empty() && key.time < keys.back().time)) return false;
        sequence.length = std::max(sequence.length, key.time);
        keys.push_back(std::move(key));
    }
    return true;
}

void setPicture(Node& node, const Picture& picture) {
    if (auto* sprite = dynamic_cast<Sprite*>(&node)) sprite->setFrame(picture.frame);
}
void setVisible(Node& node, const bool& visible) {
    node.setVisibleFlag(visible);
}

// {"sheet": "fire.plist", "each": 0.1} stands for all frames of a sheet.
bool readSheet(const Json::Value& json, Sequence& sequence, std::vector<Key<Picture>>& keys) {
    std::string sheet;
    float each = 0.1f;
    const Json::Value& seconds = json::member(json, "each");
    if (!read(json::member(json, "sheet"), sheet) || (!seconds.isNull() && !read(seconds, each)) || each <= 0)
        return false;
    for (auto& frame : FrameCache::framesOf(sheet)) keys.push_back({each * static_cast<float>(keys.size()), {frame}});
    sequence.length = std::max(sequence.length, each * static_cast<float>(keys.size()));
    return !keys.empty();
}

bool addKeys(Node& node, const std::string& property, const Json::Value& json, Sequence& sequence) {
    if (property == "visible") {
        std::vector<Key<bool>> keys;
        if (!readKeys(json, sequence, keys, [](const Json::Value& one, bool& value) { return read(one, value); }))
            return false;
        sequence.tracks.push_back(std::make_unique<StepTrack<bool>>(node, setVisible, std::move(keys)));
        return true;
    }
    if (property == "picture") {
        std::vector<Key<Picture>> keys;
        const auto one = [](const Json::Value& name, Picture& value) { return read(name, value); };
        if (!(json.isObject() ? readSheet(json, sequence, keys) : readKeys(json, sequence, keys, one))) return false;
        sequence.tracks.push_back(std::make_unique<StepTrack<Picture>>(node, setPicture, std::move(keys)));
        return true;
    }
    for (const Channel& channel : channels) {
        if (property != channel.name) continue;
        const Size parent = node.parent() ? roomIn(*node.parent()) : Stage::get().windowSize();
        std::vector<Key<Numbers>> keys;
        const auto one = [&](const Json::Value& value, Numbers& numbers) {
            return channel.read(value, parent, numbers);
        };
        if (!readKeys(json, sequence, keys, one)) return false;
        sequence.tracks.push_back(std::make_unique<EvenTrack>(node, channel, std::move(keys)));
        return true;
    }
    return false;
}

void addTracks(const Json::Value& keys, const SequenceSource& source, Sequence& sequence) {
    for (const auto& name : keys.getMemberNames()) {
        const auto nodes = source.nodes(name);
        if (nodes.empty()) source.complain("there is no node \"" + name + "\"");
        const Json::Value& properties = keys[name];
        if (!properties.isObject()) {
            source.complain("\"" + name + "\" wants properties with keys");
            continue;
        }
        for (const auto& property : properties.getMemberNames())
            for (Node* node : nodes)
                if (!addKeys(*node, property, properties[property], sequence)) {
                    source.complain("\"" + name + "\": \"" + property +
                                    "\" wants keys in order of time, such as [[0, 0], [0.5, 255]]");
                    break;
                }
    }
}

}  // namespace

Sequence readSequence(const Json::Value& json, const SequenceSource& source) {
    Sequence sequence;
    const auto addOne = [&](const Json::Value& effect) {
        std::string text;
        if (!read(effect, text) || !addEffect(text, source, sequence))
            source.complain("an effect such as \"_title fade in 0.3\" is wanted, found " + json::write(effect));
    };
    const auto addAll = [&](const Json::Value& list) {
        if (!list.isArray()) return addOne(list);
        for (const auto& effect : list) addOne(effect);
    };
    if (!json.isObject()) {
        addAll(json);
        return sequence;
    }
    for (const auto& name : json.getMemberNames()) {
        const Json::Value& value = json[name];
        if (name == "do")
            addAll(value);
        else if (name == "keys" && value.isObject())
            addTracks(value, source, sequence);
        else if (!(name == "loop" && read(value, sequence.loops)) && name != "length")
            source.complain("\"" + name + "\" isn't a part of a sequence, or of the wrong kind");
    }
    const Json::Value& length = json::member(json, "length");
    if (!length.isNull() && (!read(length, sequence.length) || sequence.length < 0))
        source.complain("\"length\" wants seconds");
    sequence.length = std::clamp(sequence.length, 0.0f, longest);
    return sequence;
}

}  // namespace engine::layout
