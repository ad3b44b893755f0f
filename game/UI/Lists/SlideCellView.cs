namespace Korvanth.Vashmere.UI;

/// <summary>Reports clicks on a cell to its grid.</summary>
public sealed class SlideCellView : View, IPointerClick
{
    public object? Item { get; set; }
    public Action<PointerEvent, object?>? Clicked { get; set; }

    public void OnPointerClick(PointerEvent e)
    {
        Clicked?.Invoke(e, Item);
        SoundManager.Instance.PlayClick();
    }
}
