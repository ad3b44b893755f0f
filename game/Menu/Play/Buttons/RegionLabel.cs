/*
 * Holds the region that PlayButton searches in: PlayButton reads Region on a click and opens the
 * region choice when it is null.
 */
using Korvanth.Vashmere.Matchmaking;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main.Play;

/// <summary>Shows the chosen region, and its ping during a search.</summary>
public sealed class RegionLabel : View
{
    [Field]
    private Button _button = null!;

    [Field]
    private Label _regionText = null!;

    [Field]
    private Label _pingText = null!;

    public Action? Clicked { get; set; }

    /// <summary>Null until one is chosen.</summary>
    public PhotonServer? Region { get; private set; }

    public bool Interactable
    {
        set => _button.Interactable = value;
    }

    /// <summary>
    /// Clicked is read at the time of the click, so it can be set or replaced after this has run.
    /// </summary>
    protected override void OnCreated() => _button.Clicked += () => Clicked?.Invoke();

    public void SetRegion(PhotonServer? region)
    {
        Region = region;
        _regionText.Text = region == null ? Texts.Get("Common/NotSelected") : Regions.GetDisplayName(region);
        // A ping shown so far belongs to the former region.
        HidePing();
    }

    public void SetPing(int ping)
    {
        _pingText.SceneObject.SetActive(true);
        _pingText.Text = $"{ping}";
    }

    public void HidePing() => _pingText.SceneObject.SetActive(false);
}
