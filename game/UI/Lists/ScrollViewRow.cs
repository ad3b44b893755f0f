namespace Korvanth.Vashmere.UI;

/// <summary>Reports clicks on a row to its list.</summary>
public sealed class ScrollViewRow : Component, IPointerClick
{
    public Action<PointerEvent>? Clicked { get; set; }

    public void OnPointerClick(PointerEvent e)
    {
        Clicked?.Invoke(e);
        SoundManager.Instance.PlayTabClick();
    }
}
