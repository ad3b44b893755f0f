using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Controls;

/// <summary>Writes beside a finger which zone holds it.</summary>
public sealed class TouchDebug : Component
{
    private const int MostLabels = 6;

    [Field]
    private TextView _template = null!;

    private ViewPool<TextView> _labels = null!;

    protected override void OnCreated() => _labels = new(_template, MostLabels);

    /// <summary>The labels of this frame begin anew.</summary>
    public void Clear() => _labels.HideAll();

    public void Mark(InteractableZone zone, TouchPoint touch)
    {
        if (!_labels.HasAvailable)
            return;
        var label = _labels.Get();
        label.SetText($"{zone.Name} {zone.ActiveTouchId}");
        label.Transform.Position = touch.position;
    }
}
