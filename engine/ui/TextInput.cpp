/*
 * Edits one line of text that a label shows. Caret and mark are places between the code points of
 * the real text, and the label's layout turns them into points and clicks back into places.
 * Editing begins in Begin, takes typed text and keys in OnFrame, and ends in EndEdit, whatever the
 * reason. Each change of the text passes through Show, which fills the label and then slides it
 * until the caret is in sight. TextCaret reads the same state when it paints.
 */
#include "engine/ui/TextInput.h"

#include "engine/drawing/Painter.h"
#include "engine/input/Input.h"
#include "engine/text/Utf16.h"
#include "engine/time/Time.h"
#include "engine/ui/Canvas.h"

namespace Engine {

/// The caret and the marked part, painted over the text.
class TextCaret : public Graphic {
public:
    Ref<TextInput> input;
    TextCaret() { takesPointers = false; }
    void Paint(Painter& painter) override;
    DESCRIBE(TextCaret, (Graphic), input)
};

namespace {

// Both heights are parts of the letters' size: at size 40 the bar starts 10 below the caret's
// point and is 48 high.
constexpr float caretWidth = 3, above = 0.95f, below = 0.25f;
constexpr double blinkSeconds = 0.5;
constexpr Colour caretColour{0.231f, 0.184f, 0.341f, 1}, markColour{0.243f, 0.616f, 0.961f, 0.3f},
    offTint{0.85f, 0.84f, 0.88f, 1};

bool ShiftIsDown() { return Input::KeyIsDown(Key::LeftShift) || Input::KeyIsDown(Key::RightShift); }

}

void TextCaret::Paint(Painter& painter) {
    if (!input || !input->_editing) return;
    auto origin = input->label->Origin();
    float size = input->label->Size();
    Vec2 caret = origin + input->PointOf(input->_caret), mark = origin + input->PointOf(input->_mark);
    float bottom = caret.y - size * below, height = size * (above + below);
    if (caret != mark)
        painter.Plain({std::min(caret.x, mark.x), bottom, std::abs(caret.x - mark.x), height}, markColour);
    // Counted from the last move, so the caret shows steadily while somebody types or moves it.
    // After 0.7 seconds of rest it is off, after 1.2 on again.
    bool isOn = std::fmod(Time::RealSeconds() - input->_lastMove, 2 * blinkSeconds) < blinkSeconds;
    if (isOn) painter.Plain({caret.x, bottom, caretWidth, height}, caretColour);
}

void TextInput::OnCreated() {
    Control::OnCreated();
    if (!label) return;
    // Must come before anything is shown: with tags or wrapping the caret's places would no longer
    // match the letters typed.
    label->SetForTyping();
    auto caret = label->Object().FindBelow<TextCaret>();
    if (!caret) {
        auto& object = SceneObject::Create("Caret", &label->Object());
        // The caret paints at points worked out for the label, so its rectangle needs the same
        // pivot and the same extent.
        object.Add<Rectangle>().SetPivot(Rectangle::Of(label->Object())->Pivot());
        Rectangle::Of(object)->Fill();
        caret = object.Add<TextCaret>();
    }
    caret->input = this;
    Show();
}

void TextInput::OnDisabled() {
    EndEdit();
    Control::OnDisabled();
}

/// It stays flat while it is off.
void TextInput::ShowState(ButtonState state, bool) {
    if (targetGraphic) targetGraphic->CrossFade(state == ButtonState::Disabled ? offTint : Colour(), 0);
}

void TextInput::SetText(const std::string& value) {
    text = value;
    // Counted in code points, not bytes: the caret goes behind the last letter, and nothing stays
    // marked.
    _caret = _mark = int(ToCodePoints(text).size());
    Show();
}

void TextInput::SetPassword(bool value) {
    isPassword = value;
    Show();
}

void TextInput::Show() {
    if (!label) return;
    std::string shown = text;
    if (isPassword) {
        shown.clear();
        // One dot for each code point keeps the places of the dots equal to those of the text:
        // "ŷes" has four bytes but shows three dots.
        for (std::size_t i = ToCodePoints(text).size(); i > 0; --i) shown += "•";
    }
    label->SetText(shown);
    if (hint) hint->SetActive(text.empty());
    KeepCaretInSight();
}

/// On the layout of the label.
Vec2 TextInput::PointOf(int place) const {
    // A place without a caret in the layout falls back to the layout's origin. A negative one
    // becomes a huge index and ends there too.
    auto& carets = label->Layout().Carets();
    return std::size_t(place) < carets.size() ? carets[std::size_t(place)] : Vec2(0);
}

/// A text longer than its area is moved along.
void TextInput::KeepCaretInSight() {
    auto area = label->Object().Parent();
    auto* room = area ? Rectangle::Of(*area) : nullptr;
    if (!room) return;
    auto& box = *Rectangle::Of(label->Object());
    // Outside editing the caret counts as standing at 0, which brings the beginning of the text
    // back into sight.
    float caret = _editing ? PointOf(_caret).x : 0, end = PointOf(int(ToCodePoints(text).size())).x;
    float width = room->Size().x - caretWidth, moved = box.AnchoredPosition().x;
    // With a width of 200 and the caret at the end, at 350, the label may lie from -350 to -150,
    // so it moves from 0 to -150. If the caret goes back to 300, -150 is still allowed and nothing
    // moves. The inner max keeps the upper limit from falling below the lower one, which
    // std::clamp demands, even in an area narrower than the caret.
    float wanted = std::clamp(moved, -caret, std::max(width - caret, -caret));
    // No more room stays free at its end than needed.
    wanted = std::min(std::max(wanted, width - end), 0.0f);
    if (wanted != moved) box.SetAnchoredPosition({wanted, box.AnchoredPosition().y});
}

void TextInput::Activate() {
    if (!IsLive() || !IsInteractable()) return;
    // OnFrame ends editing as soon as something else is selected, so the selection has to come
    // along.
    Pointers::Select(&Object());
    Begin();
    // With the mark at the beginning and the caret at the end, the whole text is marked.
    _mark = 0;
    MoveTo(int(ToCodePoints(text).size()), true);
}

void TextInput::Begin() {
    if (_editing || !label) return;
    _editing = true;
    _done = false;
    _begunInFrame = Time::FrameNumber();
    SetChosen(true);
    auto corners = Rectangle::Of(Object())->WorldCorners();
    Input::BeginTyping({corners[0].x, corners[0].y, corners[2].x - corners[0].x, corners[2].y - corners[0].y});
}

void TextInput::EndEdit() {
    if (!_editing) return;
    // Cleared before anybody is told, so a second call does nothing and a handler may already
    // begin editing elsewhere.
    _editing = false;
    SetChosen(false);
    Input::EndTyping();
    KeepCaretInSight();
    onEndEdit(text);
}

void TextInput::OnFrame() {
    Control::OnFrame();
    if (!_editing) return;
    if (Pointers::Selected() != &Object() || !IsInteractable() || Input::KeyboardWasClosed()) return EndEdit();
    // What was typed in the frame in which another line handed over belongs to that one.
    if (_begunInFrame == Time::FrameNumber()) return;
    // Text comes before keys: letters that arrive in the same frame as Return are still taken
    // before editing ends.
    Type(Input::TypedText());
    MoveWithKeys();
    if (Input::KeyWentDown(Key::Return) || Input::KeyWentDown(Key::KeypadEnter)) {
        // Set before EndEdit, since handlers of onEndEdit ask WasDone.
        _done = true;
        EndEdit();
    } else if (Input::KeyWentDown(Key::Tab)) {
        HandOver(ShiftIsDown());
    }
}

/// To the next line to type into, or the one before; round and round.
void TextInput::HandOver(bool back) {
    // This may show or hide some of the others.
    EndEdit();
    // Lines that a handler has just shown need their places before IsWithinReach looks at what
    // lies there.
    Ui::LayoutAll();
    auto* top = &Object();
    while (top->Parent()) top = top->Parent().Get();
    auto lines = top->FindAllBelow<TextInput>();
    // This line stays in the list even when out of reach, as the search for its neighbour starts
    // from it.
    std::erase_if(lines, [&](auto& line) { return line != this && !line->IsWithinReach(); });
    // Going back is going on in the reversed list: from B in A, B, C the order becomes C, B, A,
    // and A follows. If this is the only line, it activates itself again.
    if (back) std::reverse(lines.begin(), lines.end());
    auto own = std::find(lines.begin(), lines.end(), this);
    if (own == lines.end()) return;
    (own + 1 == lines.end() ? lines.front() : own[1])->Activate();
}

/// What a message covers is not.
bool TextInput::IsWithinReach() const {
    auto corners = Rectangle::Of(Object())->WorldCorners();
    // Asks at the middle of the line only. The front element there must belong to this input, or
    // something else lies over it.
    auto elements = Ui::ElementsAt((corners[0] + corners[2]) / 2.0f);
    return IsInteractable() && !elements.empty() && elements.front()->FindInParents<TextInput>() == this;
}

void TextInput::Type(const std::string& typed) {
    if (typed.empty()) return;
    auto letters = ToCodePoints(text);
    auto takeOut = [&](int from, int to) {
        letters.erase(std::size_t(from), std::size_t(to - from));
        _caret = _mark = from;
    };
    for (char32_t letter : ToCodePoints(typed)) {
        // Only the first line of a longer text is taken; the rest is dropped.
        if (letter == '\r' || letter == '\n') break;
        bool isBackspace = letter == '\b';
        if (letter < ' ' && !isBackspace) continue;
        // A letter replaces the marked part: in "abcd" with caret and mark at 1 and 3, "x" gives
        // "axd" with the caret at 2. For a backspace, taking the part out is all there is to do.
        if (_caret != _mark) {
            takeOut(std::min(_caret, _mark), std::max(_caret, _mark));
            if (isBackspace) continue;
        }
        if (isBackspace) {
            if (_caret > 0) takeOut(_caret - 1, _caret);
        } else if (int(letters.size()) < mostLetters) {
            letters.insert(letters.begin() + _caret, letter);
            _mark = ++_caret;
        }
    }
    text = ToUtf8(letters);
    _lastMove = Time::RealSeconds();
    Show();
    // Comes once for all that was typed, after the label shows it.
    onChanged(text);
}

void TextInput::MoveWithKeys() {
    bool keepsMark = ShiftIsDown();
    // Without Shift an arrow first drops the mark and goes to its end on that side: from a mark at
    // 2 and a caret at 5, Left leads to 2 and Right to 5.
    bool isMarked = _caret != _mark && !keepsMark;
    int end = int(ToCodePoints(text).size());
    if (Input::KeyWasTyped(Key::Left)) MoveTo(isMarked ? std::min(_caret, _mark) : std::max(_caret - 1, 0), keepsMark);
    if (Input::KeyWasTyped(Key::Right)) MoveTo(isMarked ? std::max(_caret, _mark) : std::min(_caret + 1, end), keepsMark);
    if (Input::KeyWasTyped(Key::Home)) MoveTo(0, keepsMark);
    if (Input::KeyWasTyped(Key::End)) MoveTo(end, keepsMark);
    if (Input::KeyWasTyped(Key::Delete)) {
        // Marks the letter to the right and lets a backspace take it out. At the end of the text
        // nothing gets marked, so nothing is erased.
        if (_caret == _mark) MoveTo(std::min(_caret + 1, end), true);
        if (_caret != _mark) Type("\b");
    }
}

void TextInput::MoveTo(int place, bool keepsMark) {
    // PlaceAt counts the layout's carets, which may be more than the text has places.
    place = std::clamp(place, 0, int(ToCodePoints(text).size()));
    _caret = place;
    if (!keepsMark) _mark = place;
    _lastMove = Time::RealSeconds();
    KeepCaretInSight();
}

int TextInput::PlaceAt(Vec2 pixel) const {
    auto point = label->Box().PointFromScreen(pixel);
    // Without a point on the label the caret stays where it is.
    if (!point) return _caret;
    float x = point->x - label->Origin().x;
    auto& carets = label->Layout().Carets();
    auto distance = [&](const Vec2& caret) { return std::abs(caret.x - x); };
    // Height plays no part, as there is only one line; of two places equally near, the first wins.
    auto nearest = std::min_element(carets.begin(), carets.end(),
                                    [&](auto& a, auto& b) { return distance(a) < distance(b); });
    return int(nearest - carets.begin());
}

/// It does not sink as a button does.
void TextInput::OnPointerDown(PointerEvent& event) {
    // While editing, a press drops the mark here, and OnPointerHeld then draws the caret away from
    // it. The press that starts editing is left to OnPointerClick.
    if (_editing && event.CanPress()) MoveTo(PlaceAt(event.position), false);
}

/// A mouse marks what it is drawn over; a finger may mean to scroll.
void TextInput::OnPointerHeld(PointerEvent& event) {
    if (_editing && event.pointer == -1 && event.movement != Vec2(0)) MoveTo(PlaceAt(event.position), true);
}

void TextInput::OnPointerClick(PointerEvent& event) {
    // Return clicks too, but ends editing.
    if (_editing || !event.pressed || !event.CanPress() || !IsInteractable() || !label) return;
    Begin();
    MoveTo(PlaceAt(event.position), false);
}

REGISTER_TYPE(TextCaret)
REGISTER_TYPE(TextInput)

}
