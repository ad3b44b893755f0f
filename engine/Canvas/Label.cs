namespace Korvanth.Engine;

/// <summary>A text. Its capital letters are vertically centred, so that it aligns with icons.</summary>
public class Label : Graphic
{
    private const float Slant = 0.2f;

    private readonly TextLayout _layout = new(),
        _measured = new();
    private string _text = "";
    private string _term = "";
    private string _language = "";
    private float _fontSize = 20;
    private Weight _weight;
    private float _track;
    private bool _wrap;
    private bool _cut;
    private bool _markup = true;
    private TextStyle? _set;
    private TextStyle? _setMeasured;

    /// <summary>The position of the text within the rectangle.</summary>
    public Align Align = Align.Left;

    /// <summary>Draws a dark copy behind the text, for text over the scene.</summary>
    public bool Shadow;

    [Field]
    public string Text
    {
        get
        {
            if (_term != "" && _language != Texts.Language)
            {
                _language = Texts.Language;
                Write(Texts.Get(_term));
            }
            return _text;
        }
        set
        {
            _term = "";
            Write(value ?? "");
        }
    }

    /// <summary>The key of a translated text.</summary>
    [Field]
    public string Term
    {
        get => _term;
        set
        {
            if (value == "" && _term == "")
                return;
            _term = value;
            _language = "";
            _ = Text;
        }
    }

    [Field]
    public float FontSize
    {
        get => _fontSize;
        set => Set(ref _fontSize, value);
    }

    [Field]
    public Weight Weight
    {
        get => _weight;
        set => Set(ref _weight, value);
    }

    /// <summary>The additional space between characters, for example for capitals.</summary>
    [Field]
    public float Track
    {
        get => _track;
        set => Set(ref _track, value);
    }

    /// <summary>Wraps lines at the width of the rectangle.</summary>
    [Field]
    public bool Wrap
    {
        get => _wrap;
        set => Set(ref _wrap, value);
    }

    /// <summary>Cuts off text that is too wide, and adds dots.</summary>
    [Field]
    public bool Cut
    {
        get => _cut;
        set => Set(ref _cut, value);
    }

    /// <summary>False shows tags such as &lt;b&gt; as text. Use it for all texts that players have written.</summary>
    [Field]
    public bool Markup
    {
        get => _markup;
        set => Set(ref _markup, value);
    }

    /// <summary>The size of the whole text. For wrapped text, at the current width.</summary>
    public Vector2 PreferredSize => _wrap ? new(CanvasRect.Width, NaturalHeight(CanvasRect.Width)) : new(NaturalWidth, NaturalHeight(0));

    internal float NaturalWidth => Measured(float.MaxValue).Width;

    internal float NaturalHeight(float width) => Measured(_wrap ? width : float.MaxValue).Height;

    /// <summary>The text field that uses this label and draws its caret here.</summary>
    internal TextField? Field;

    /// <summary>How far a long line was moved to the left.</summary>
    internal float Shift;

    /// <summary>The positions of all characters. Without <see cref="Markup"/> there is one for each character of the text.</summary>
    internal TextLayout Layout
    {
        get
        {
            var text = Text;
            var style = Style(_wrap || _cut ? CanvasRect.Width : float.MaxValue) with { Cut = _cut && !_wrap };
            if (_set != style)
            {
                _layout.Set(text, style);
                _set = style;
            }
            return _layout;
        }
    }

    private TextLayout Measured(float room)
    {
        var text = Text;
        var style = Style(room);
        if (_setMeasured != style)
        {
            _measured.Set(text, style);
            _setMeasured = style;
        }
        return _measured;
    }

    private TextStyle Style(float room) => new(_fontSize, _weight, _track, _markup, room, false);

    private void Write(string text)
    {
        if (text == _text)
            return;
        _text = text;
        Changed();
    }

    private void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        Changed();
    }

    private void Changed()
    {
        (_set, _setMeasured) = (null, null);
        CanvasRect.LayoutChanged();
    }

    /// <summary>The left end of a line relative to the rectangle.</summary>
    internal float LineStart(int line) => (CanvasRect.Width - Layout.Lines[line].Width) * Align.Across() - Shift;

    /// <summary>The distance between the top of the rectangle and the first line.</summary>
    internal float TextTop => (CanvasRect.Height - Layout.Height) * Align.Down();

    internal override void Draw(Painter painter)
    {
        Field?.DrawCaret(painter);
        var layout = Layout;
        var rect = CanvasRect.Rect;
        var tint = Tint;
        var color = Color * tint;
        float top = rect.Top - TextTop;
        for (int line = 0, i = 0; line < layout.Lines.Count; line++)
        {
            if (i >= layout.Letters.Count)
                break;
            float left = rect.Left + LineStart(line),
                baseline = painter.Snap(top - layout.Letters[i].Y);
            for (int end = layout.Lines[line].End; i < end; i++)
            {
                var letter = layout.Letters[i];
                if (letter.Sign <= ' ')
                    continue;
                var own = letter.Color is { } marked ? marked with { A = marked.A * color.A } : color;
                float lean = letter.IsSlanted ? Slant : 0;
                if (Shadow)
                    painter.Letter(
                        letter.Sign,
                        letter.Weight,
                        letter.Size,
                        left + letter.X,
                        baseline - 1.5f,
                        new(0, 0, 0, own.A * 0.55f),
                        lean
                    );
                painter.Letter(letter.Sign, letter.Weight, letter.Size, left + letter.X, baseline, own, lean);
            }
        }
    }
}
