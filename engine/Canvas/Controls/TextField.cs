/*
 * Lets players edit one line of text, with a caret, a selection, clipboard keys and rules for
 * accepted characters. Focus.Edited holds the field being edited, so one field at a time reads
 * keys. CanvasWorld calls ReadKeys on it each frame, which moves the caret or changes the text
 * through Replace and the Text setter. That setter is the common path for input and code: it
 * applies the limit, updates the label and calls Changed. Editing starts in BeginEdit and finishes
 * in End, whatever the cause.
 */
namespace Korvanth.Engine;

/// <summary>How editing has ended.</summary>
public enum EditEnd
{
    Enter,
    /// <summary>
    /// Also reported when another field starts its edit, or when this field is detached while it is
    /// edited.
    /// </summary>
    FocusLost,

    /// <summary>The previous text is restored.</summary>
    Escape,
    Code,
}

/// <summary>The characters that a field accepts.</summary>
public enum Writing
{
    Any,
    Whole,
    Decimal,
    Hex,
    LettersAndDigits,
}

/// <summary>A text field with one line.</summary>
public class TextField : Control, IPointerClick, IDrag, ISelect, IDeselect
{
    /// <summary>
    /// The second string holds the text from the start of the edit, which Escape restores.
    /// </summary>
    private string _text = "",
        _before = "";
    private int _limit;

    // The caret is before the character with this index. The text between the caret and the other end is selected.
    private int _caret,
        _markedFrom;
    /// <summary>
    /// Time of the last caret movement, from which the blinking is counted.
    /// </summary>
    private float _caretSince;

    private bool _wasEditingBeforePress;

    /// <summary>Displays the text.</summary>
    public Label Label = null!;

    /// <summary>Visible while the field is empty.</summary>
    public Label? Hint;

    /// <summary>The colour of the caret and the selection.</summary>
    public Color CaretColor = Color.White;

    /// <summary>
    /// Checked for typed and pasted characters only. Text set by code is not compared with it.
    /// </summary>
    public Writing Writing;

    /// <summary>Shows dots instead of characters.</summary>
    public bool IsSecret;

    /// <summary>Checks or changes a character before it is added. Return '\0' to refuse it.</summary>
    public Func<char, char>? Filter { get; set; }

    /// <summary>Called after every change, also by code.</summary>
    public Action<string>? Changed { get; set; }

    /// <summary>Called once at the end of editing.</summary>
    public Action<EditEnd>? EditEnded { get; set; }

    public bool IsEditing => Focus.Edited == this;

    /// <summary>The greatest length, also for code. 0 for no limit.</summary>
    [Field]
    public int Limit
    {
        get => _limit;
        set
        {
            // Assigning the text again cuts it to the new limit, and calls Changed if that
            // shortened it.
            _limit = value;
            Text = _text;
        }
    }

    [Field]
    public string Text
    {
        get => _text;
        set
        {
            value ??= "";
            // Cuts one character earlier rather than splitting a surrogate pair. With a limit of
            // 3, "ab" followed by an emoji has length 4 and becomes "ab".
            if (_limit > 0 && value.Length > _limit)
                value = value[..(char.IsHighSurrogate(value[_limit - 1]) ? _limit - 1 : _limit)];
            if (value == _text)
                return;
            _text = value;
            // Both ends must lie within the new text before the label and Changed use it, because
            // they serve as indexes into it.
            _caret = Math.Min(_caret, value.Length);
            _markedFrom = Math.Min(_markedFrom, value.Length);
            ShowText();
            Changed?.Invoke(value);
        }
    }

    /// <summary>
    /// The selected look follows the edit, and not Focus.Selected as in other controls.
    /// </summary>
    private protected override bool IsSelected => IsEditing;

    internal override void Attach()
    {
        base.Attach();
        ShowText();
    }

    internal override void Detach()
    {
        // Must come before the base call, so that the edit ends while the control is still
        // registered.
        End(EditEnd.FocusLost);
        base.Detach();
    }

    private void ShowText()
    {
        // The label may be assigned later by code.
        if (Label == null)
            return;
        Label.Field = this;
        Label.Markup = false;
        // One dot for each char keeps the indexes of the letters in the label equal to those in
        // the text, on which the caret depends.
        Label.Text = IsSecret ? new string('•', _text.Length) : _text;
        if (Hint != null)
            Hint.Enabled = _text.Length == 0;
    }

    /// <summary>
    /// May do nothing, for example if the field is disabled. Callers that depend on the edit must
    /// check IsEditing afterwards.
    /// </summary>
    public void BeginEdit()
    {
        if (IsEditing || !Running || !IsInteractable)
            return;
        // The other field ends first, because its callbacks may still change this text, which is
        // remembered next.
        Focus.Edited?.End(EditEnd.FocusLost);
        _before = _text;
        ShowText();
        Focus.Edited = this;
        // Also needed if code has started the editing, so that a click elsewhere ends it.
        Focus.Select(SceneObject);
        if (IsNumber)
            MarkAll();
        else
            CaretToEnd();
        Refresh();
    }

    public void EndEdit() => End(EditEnd.Code);

    public void CaretToEnd() => MoveCaret(_text.Length, false);

    /// <summary>Numbers are usually replaced, and not continued.</summary>
    private bool IsNumber => Writing is Writing.Whole or Writing.Decimal;

    private void MarkAll()
    {
        _markedFrom = 0;
        MoveCaret(_text.Length, true);
    }

    /// <summary>
    /// Does nothing without an edit, so EditEnded is called once even if several causes meet.
    /// Focus.Edited is cleared before any callback, which makes a nested call return at once. After
    /// Escape, Changed reports the restored text before EditEnded runs.
    /// </summary>
    private void End(EditEnd how)
    {
        if (!IsEditing)
            return;
        Focus.Edited = null;
        _markedFrom = _caret;
        Label.Shift = 0;
        if (how == EditEnd.Escape)
            Text = _before;
        Refresh();
        if (EditEnded is { } ended)
            Guard.Try(() => ended(how), this);
    }

    public virtual void OnSelect() => BeginEdit();

    public virtual void OnDeselect() => End(EditEnd.FocusLost);

    internal override void BeforePress()
    {
        base.BeforePress();
        // Recorded here because OnPointerDown starts the edit itself and could no longer tell the
        // first press from later ones.
        _wasEditingBeforePress = IsEditing;
    }

    public override void OnPointerDown(PointerEvent e)
    {
        base.OnPointerDown(e);
        BeginEdit();
        if (!IsEditing)
            return;
        // The press that starts the edit of a number leaves it all marked. Later presses place the
        // caret, and with Shift they extend the selection.
        if (IsNumber && !_wasEditingBeforePress)
            MarkAll();
        else
            MoveCaret(IndexAt(e.Position), Held(Key.LeftShift) || Held(Key.RightShift));
    }

    public void OnDrag(PointerEvent e)
    {
        if (IsEditing)
            MoveCaret(IndexAt(e.Position), true);
    }

    /// <summary>Prevents parent objects from handling the click.</summary>
    public void OnPointerClick(PointerEvent e) { }

    private int IndexAt(Vector2 point)
    {
        Label.CanvasRect.ScreenToLocal(point, out var at);
        float x = at.X - Label.CanvasRect.Rect.Left - Label.LineStart(0);
        // The middle of each letter decides. With letters at 0 and 10 and a width of 20, x = 4
        // gives index 0, x = 6 gives 1 and x = 16 gives 2, the end.
        for (int i = 0; i < _text.Length; i++)
            if (x < (PenAt(i) + PenAt(i + 1)) / 2)
                return i;
        return _text.Length;
    }

    /// <summary>The horizontal position before a character.</summary>
    private float PenAt(int index)
    {
        var layout = Label.Layout;
        return index < layout.Letters.Count ? layout.Letters[index].X : layout.Width;
    }

    private void MoveCaret(int to, bool mark)
    {
        _caret = Math.Clamp(to, 0, _text.Length);
        // Never moves the caret between the two parts of a surrogate pair.
        if (_caret > 0 && _caret < _text.Length && char.IsLowSurrogate(_text[_caret]))
            _caret--;
        if (!mark)
            _markedFrom = _caret;
        _caretSince = Time.UnscaledNow;
        float x = PenAt(_caret),
            room = Label.CanvasRect.Width;
        // Text that fits is not shifted. Otherwise the shift changes only as far as the caret
        // needs to stay visible: with a room of 100 and the caret at 150, a shift of 0 becomes 52.
        // The 2 extra units leave space for the caret itself.
        if (Label.Layout.Width <= room)
            Label.Shift = 0;
        else
            Label.Shift = Math.Clamp(Label.Shift, Math.Max(0, x - room + 2), x);
    }

    private static bool Held(Key key) => InputState.Current.Keys[(int)key].IsHeld;

    /// <summary>Handles all keys since the last frame.</summary>
    internal void ReadKeys()
    {
        var input = InputState.Current;
        bool control = Held(Key.LeftControl) || Held(Key.RightControl),
            mark = Held(Key.LeftShift) || Held(Key.RightShift);
        // While Control is held, typed characters are not written, so shortcuts leave no letters
        // behind.
        if (control)
            ReadCommands();
        else
            foreach (var sign in input.Typed)
                Write(sign);
        if (Hit(Key.Left))
            MoveCaret(control ? 0 : Before(_caret), mark);
        if (Hit(Key.Right))
            MoveCaret(control ? _text.Length : After(_caret), mark);
        if (Hit(Key.Home))
            MoveCaret(0, mark);
        if (Hit(Key.End))
            MoveCaret(_text.Length, mark);
        if (Hit(Key.Backspace))
            Replace(_markedFrom == _caret ? Before(_caret) : _markedFrom, "");
        if (Hit(Key.Delete))
            Replace(_markedFrom == _caret ? After(_caret) : _markedFrom, "");
        // Comes last, so that characters typed in the same frame still belong to the finished
        // text.
        if (Input.EditKeyDown(Key.Enter) || Input.EditKeyDown(Key.KeypadEnter))
            End(EditEnd.Enter);
        else if (Input.EditKeyDown(Key.Escape))
            End(EditEnd.Escape);
    }

    /// <summary>
    /// Steps over a whole surrogate pair. In "a" followed by an emoji, 3 leads to 1, and After
    /// leads from 1 back to 3.
    /// </summary>
    private int Before(int at) => at > 1 && char.IsLowSurrogate(_text[at - 1]) ? at - 2 : Math.Max(0, at - 1);

    private int After(int at) => at < _text.Length && char.IsHighSurrogate(_text[at]) ? at + 2 : Math.Min(_text.Length, at + 1);

    private static bool Hit(Key key) => Input.EditKeyTyped(key);

    private void ReadCommands()
    {
        var marked = _text[Math.Min(_caret, _markedFrom)..Math.Max(_caret, _markedFrom)];
        if (Hit(Key.A))
            MarkAll();
        if ((Hit(Key.C) || Hit(Key.X)) && marked != "" && !IsSecret)
            Clipboard.Text = marked;
        if (Hit(Key.X))
            Replace(_markedFrom, "");
        // Pasted characters pass the same checks as typed ones, so line breaks are dropped and the
        // limit holds.
        if (Hit(Key.V))
            foreach (var sign in Clipboard.Text)
                Write(sign);
    }

    private void Write(char sign)
    {
        if (Filter != null)
            sign = Filter(sign);
        // The filter has already run, so its result is checked too. The '\0' that it returns to
        // refuse a character fails here as a control character.
        bool isTaken =
            !char.IsControl(sign)
            && Writing switch
            {
                Writing.Whole => char.IsAsciiDigit(sign) || sign == '-' && _caret == 0,
                Writing.Decimal => char.IsAsciiDigit(sign) || sign is '.' or ',' || sign == '-' && _caret == 0,
                Writing.Hex => char.IsAsciiHexDigit(sign) || sign == '#',
                Writing.LettersAndDigits => char.IsLetterOrDigit(sign),
                _ => true,
            };
        // Marked characters will be replaced, so they do not count towards the limit. A full field
        // of 5 with 2 marked accepts another character, since 3 is below 5.
        int marked = Math.Abs(_caret - _markedFrom);
        if (isTaken && (_limit == 0 || _text.Length - marked < _limit))
            Replace(_markedFrom, sign.ToString());
    }

    /// <summary>Replaces the text between the caret and another position.</summary>
    private void Replace(int other, string with)
    {
        // Both ends are taken before Text is set, because the setter may move the caret. For
        // "hello" with the caret at 4, the other end at 1 and "X", the result is "hXo" with the
        // caret at 2.
        int start = Math.Min(_caret, other),
            end = Math.Max(_caret, other);
        if (start == end && with == "")
            return;
        Text = string.Concat(_text.AsSpan(0, start), with, _text.AsSpan(end));
        MoveCaret(start + with.Length, false);
    }

    internal void DrawCaret(Painter painter)
    {
        if (!IsEditing)
            return;
        var rect = Label.CanvasRect.Rect;
        // Centres the bar on the text. With the top at 40, TextTop 5, a layout height of 20 and a
        // font size of 20, the bar is 24 high and starts at 13, so it reaches 2 units beyond the
        // text on both sides.
        float left = rect.Left + Label.LineStart(0),
            height = Label.FontSize * 1.2f,
            low = rect.Top - Label.TextTop - (Label.Layout.Height + height) / 2;
        if (_markedFrom != _caret)
        {
            float from = PenAt(Math.Min(_caret, _markedFrom)),
                to = PenAt(Math.Max(_caret, _markedFrom));
            var color = CaretColor.WithAlpha(CaretColor.A * 0.35f);
            painter.Panel(new(left + from, low, to - from, height), 3, color, color, false, false);
        }
        // Blinks twice a second, and starts again after each movement.
        if ((Time.UnscaledNow - _caretSince) % 1 < 0.5f)
            painter.Panel(new(left + PenAt(_caret) + 1, low, 2, height), 1, CaretColor, CaretColor, false, false);
    }
}
