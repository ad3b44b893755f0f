/*
 * Writes the map name once at the start and then checks the ping once per second, touching the
 * label and the coloured light only when the value has changed.
 */
using Korvanth.Vashmere.Match;

namespace Korvanth.Vashmere.Game.Radar;

/// <summary>Shows the name of the map and the player's ping.</summary>
public sealed class PlaceLine : Component
{
    // The largest ping of a good and of a fair connection, in milliseconds.
    private const int GoodPing = 60;
    private const int FairPing = 100;
    private const float UpdateInterval = 1;

    [Field]
    private Label _placeText = null!;

    [Field]
    private Label _pingText = null!;

    [Field]
    private Graphic _light = null!;

    [Field]
    private Color _good;

    [Field]
    private Color _fair;

    [Field]
    private Color _bad;

    /// <summary>
    /// No ping of zero or more equals -1, so the first measurement is always shown.
    /// </summary>
    private int _shownPing = -1;
    private float _nextUpdate;

    protected override void OnStarted()
    {
        if (GameController.HasInstance)
            _placeText.Text = GameController.Instance.Level.DisplayName;
    }

    protected override void OnFrame()
    {
        if (Time.Now < _nextUpdate)
            return;
        _nextUpdate = Time.Now + UpdateInterval;
        var ping = PhotonNetwork.GetPing();
        if (ping == _shownPing)
            return;
        _shownPing = ping;
        _pingText.Text = $"{ping} ms";
        // Both limits are inclusive: 60 ms is good, 61 to 100 ms is fair, and 101 ms is bad.
        _light.Color =
            ping <= GoodPing ? _good
            : ping <= FairPing ? _fair
            : _bad;
    }
}
