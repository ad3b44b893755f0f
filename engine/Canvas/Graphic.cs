namespace Korvanth.Engine;

/// <summary>Something seen on a canvas.</summary>
public abstract class Graphic : CanvasPart
{
    private Color _tint = Color.White,
        _from,
        _to;
    private double _fadeStart,
        _fadeSeconds;

    public Color Color = Color.White;

    /// <summary>Whether the pointer stops here. A transparent colour does not matter, a group with an alpha of 0 does.</summary>
    public bool TakesPointer;

    /// <summary>Fades a second tint that multiplies the colour; game time may stand still meanwhile.</summary>
    public virtual void CrossFadeColor(Color to, float seconds)
    {
        _from = Tint;
        _to = to;
        _fadeStart = Time.UnscaledNow;
        _fadeSeconds = seconds;
        if (seconds <= 0)
            _tint = to;
    }

    /// <summary>The second tint as of now.</summary>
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

    /// <summary>How much brighter a clip makes it for a moment.</summary>
    internal float Glow;

    internal abstract void Draw(Painter painter);
}
