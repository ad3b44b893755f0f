namespace Korvanth.Engine;

/// <summary>Base of everything visible on a canvas.</summary>
public abstract class Graphic : CanvasPart
{
    private Color _tint = Color.White,
        _from,
        _to;
    private double _fadeStart,
        _fadeSeconds;

    public Color Color = Color.White;

    /// <summary>The graphic reacts to the pointer. Its own transparency does not matter, but a group with an alpha of 0 does.</summary>
    public bool TakesPointer;

    /// <summary>Fades a second tint that is multiplied with the colour. Uses unscaled time.</summary>
    public virtual void CrossFadeColor(Color to, float seconds)
    {
        _from = Tint;
        _to = to;
        _fadeStart = Time.UnscaledNow;
        _fadeSeconds = seconds;
        if (seconds <= 0)
            _tint = to;
    }

    /// <summary>The current second tint.</summary>
    internal Color Tint
    {
        get
        {
            if (_fadeSeconds > 0)
            {
                float part = (float)((Time.UnscaledNow - _fadeStart) / _fadeSeconds);
                if (part >= 1)
                    _fadeSeconds = 0;
                _tint = Color.Lerp(_from, _to, part);
            }
            return Glow <= 0 ? _tint : _tint * new Color(1 + Glow, 1 + Glow, 1 + Glow);
        }
    }

    /// <summary>Additional brightness from an animation.</summary>
    internal float Glow;

    internal abstract void Draw(Painter painter);
}
