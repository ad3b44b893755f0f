namespace Korvanth.Vashmere.UI;

/// <summary>Its button opens a popup that lies elsewhere in the scene.</summary>
public sealed class PopupButton : Component
{
    [Field]
    private PopupController _popup = null!;

    protected override void OnCreated() =>
        this.GetRequireComponent<Button>().Clicked += () => _popup.OpenFrom(GetComponentInParents<IHasCloseButton>(inactive: true));
}
