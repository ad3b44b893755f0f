/*
 * Sets a slider silently when needed, so that synchronised controls cause no loops.
 */
namespace Quillon.ColorPicker;

public sealed class EventAwareSlider : Slider
{
    public void SetValue(float value, bool sendEvent)
    {
        if (sendEvent)
            Value = value;
        else
            SetSilently(value);
    }
}
