/*
 * Activates promo codes within the shop and writes the result on the page instead of in a dialog.
 * Unlike the popup, it ignores whether the code was refused and empties the field after each
 * attempt.
 */
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main.Store;

/// <summary>The shop's page for promo codes.</summary>
public sealed class PromocodeTabController : TabController<PromocodeTabController>
{
    [Field]
    private Transform _contentTransform = null!;

    [Field]
    private TextField _promocodeField = null!;

    [Field]
    private Button _applyButton = null!;

    /// <summary>Shows the result of the last code until the page is opened again.</summary>
    [Field]
    private Label _notificationText = null!;

    protected override void OnInitialize()
    {
        base.OnInitialize();
        _promocodeField.Changed += text => _applyButton.Interactable = text.Length > 0;
        _applyButton.Clicked += Apply;
    }

    protected override void OnOpen()
    {
        _contentTransform.LocalPosition = _contentTransform.LocalPosition with { X = 0 };
        _promocodeField.Text = "";
        _applyButton.Interactable = false;
        _notificationText.SceneObject.SetActive(false);
    }

    protected override void OnClose() { }

    private async void Apply()
    {
        // Locks both controls so that the code can't be changed or sent twice while the request
        // runs.
        _applyButton.Interactable = _promocodeField.Interactable = false;
        var (term, _) = await PromoCode.Activate(_promocodeField.Text);
        // The page may have been destroyed during the await; its controls must not be touched
        // then.
        if (this == null)
            return;
        _notificationText.Text = term == "" ? "" : Texts.Get(term);
        _notificationText.SceneObject.SetActive(true);
        // Only the field is unlocked. The button waits for the Changed handler to see new text,
        // because the field is emptied next.
        _promocodeField.Interactable = true;
        _promocodeField.Text = "";
    }
}
