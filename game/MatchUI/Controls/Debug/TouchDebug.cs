/*
 * Rebuilds the finger labels in every late frame: each touched zone takes a label from the pool
 * anew, and those left over are hidden.
 */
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

    protected override void OnLateFrame()
    {
        _labels.ResetCounter();
        // Once all 6 labels are taken, further touched zones get none in this frame.
        foreach (var zone in Scenes.FindAll<InteractableZone>())
            if (zone.CurrentTouch is { } touch && _labels.HasAvailable)
                Mark(zone, touch);
        _labels.HideUnused();
    }

    private void Mark(InteractableZone zone, TouchPoint touch)
    {
        var label = _labels.Get();
        label.SetText($"{zone.Name} {touch.id}");
        label.Transform.Position = touch.area.TransformPoint(touch.GetAreaOffset());
    }
}
