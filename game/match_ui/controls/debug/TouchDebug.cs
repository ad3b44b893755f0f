using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Controls;

/// <summary>Shows next to each finger which zone has it.</summary>
public sealed class TouchDebug : Component
{
    private const int MostLabels = 6;

    [Field]
    private TextView _template = null!;

    private ViewPool<TextView> _labels = null!;

    protected override void OnCreated() => _labels = new(_template, MostLabels);

    /// <summary>Hides all labels for a new frame.</summary>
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
