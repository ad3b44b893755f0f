namespace Korvanth.Vashmere.UI;

/// <summary>Tells a list which of its rows was clicked.</summary>
public sealed class ScrollViewRow : Component, IPointerClick
{
    public Action<PointerEvent>? Clicked { get; set; }

    public void OnPointerClick(PointerEvent e)
    {
        Clicked?.Invoke(e);
        SoundManager.Instance.PlayTabClick();
    }
}
