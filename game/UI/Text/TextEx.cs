namespace Korvanth.Vashmere.UI;

/// <summary>A label whose first child, a copy such as a shadow, fades together with it.</summary>
public class TextEx : Label
{
    private Label? _label;
    private bool _initialized;

    public override void CrossFadeColor(Color to, float seconds)
    {
        base.CrossFadeColor(to, seconds);
        if (!_initialized)
        {
            _initialized = true;
            if (Transform.ChildCount > 0)
                _label = Transform.GetChild(0).GetComponent<Label>();
        }
        if (_label != null && _label != this)
            _label.CrossFadeColor(to, seconds);
    }
}
