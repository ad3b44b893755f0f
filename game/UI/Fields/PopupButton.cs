namespace Korvanth.Vashmere.UI;

/// <summary>Opens a popup when the button of the same object is clicked.</summary>
public sealed class PopupButton : Component
{
    [Field]
    private PopupController _popup = null!;

    protected override void OnCreated() =>
        this.GetRequireComponent<Button>().Clicked += () => _popup.OpenFrom(GetComponentInParents<IHasCloseButton>(inactive: true));
}
