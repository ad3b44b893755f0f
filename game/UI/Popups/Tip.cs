namespace Korvanth.Vashmere.UI;

/// <summary>Shows a tooltip while the pointer rests on its object.</summary>
public sealed class Tip : Component, IHover
{
    private const double Patience = 0.4;
    private const float Gap = 9;

    /// <summary>If it is empty, there is no tooltip.</summary>
    public string Text = "";

    private double? _since;
    private CanvasRect? _shown;

    public void OnHover(bool over)
    {
        Hide();
        if (over)
            _since = Time.UnscaledNow;
    }

    protected override void OnFrame()
    {
        if (_shown == null && Text != "" && Time.UnscaledNow - _since >= Patience)
            Show();
    }

    protected override void OnDisabled() => Hide();

    private void Show()
    {
        var canvas = GetComponentsInParents<Canvas>()[^1];
        _shown = Clone(ResourceLoader.Load<SceneObject>("UI/Tooltip"), canvas.Transform).CanvasRect;
        var label = _shown.GetRequireComponentInChildren<Label>();
        // The text can be written by a player.
        label.Markup = false;
        label.Text = Text;

        var corners = this.CanvasRect.WorldCorners;
        float scale = canvas.Scale,
            half = _shown.Rect.Width / 2 * scale,
            middle = (corners[0].X + corners[2].X) / 2,
            above = corners[2].Y + Gap * scale;
        _shown.Pivot = new(0.5f, 0);
        // Near the upper edge the tooltip is shown below the object.
        if (above + _shown.Rect.Height * scale > Screen.Height)
            (_shown.Pivot, above) = (new(0.5f, 1), corners[0].Y - Gap * scale);
        _shown.Position = new(Math.Clamp(middle, half, Math.Max(half, Screen.Width - half)), above, 0);
    }

    private void Hide()
    {
        _since = null;
        if (_shown != null)
            Destroy(_shown.SceneObject);
        _shown = null;
    }
}
