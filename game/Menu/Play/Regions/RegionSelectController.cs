/*
 * Lists the regions with a live ping and hands the chosen one to the callback given to Open.
 * OnInitialize clones a row for each region into _rows, which the ping loop then goes through.
 * Opening resets the rows and starts MeasurePings, which has no end of its own and runs until
 * OnClose stops the routines. A click on a row leads through Select, which saves if asked, closes
 * and reports the server, while the close button reports null.
 */
using Korvanth.Vashmere.Matchmaking;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main.Play;

/// <summary>Lets the player choose a region. It measures the ping of each region for as long as it is open.</summary>
public sealed class RegionSelectController : PopupTabController<RegionSelectController>
{
    /// <summary>
    /// Both limits are in milliseconds and exclusive: 129 is green, 130 is yellow, 249 is still
    /// yellow and 250 is red.
    /// </summary>
    private const int GoodPing = 130;
    private const int FairPing = 250;
    private const float MeasureSeconds = 3;
    private const float LookSeconds = 0.3f;

    [Field]
    private RegionSelectRow _regionSelectRow = null!;

    [Field]
    private Color _greenColor;

    [Field]
    private Color _yellowColor;

    [Field]
    private Color _redColor;

    private readonly Dictionary<PhotonServer, RegionSelectRow> _rows = [];
    private Action<PhotonServer?>? _callback;
    private bool _saveSelection;

    /// <param name="callback">Receives null if the player closes the popup without choosing.</param>
    /// <param name="saveSelection">Saves the choice in the game settings before the callback runs.</param>
    public void Open(Action<PhotonServer?>? callback, bool saveSelection)
    {
        (_callback, _saveSelection) = (callback, saveSelection);
        // The callback and the save flag are stored before the popup opens, since Select and
        // CloseFromButton read them from the fields.
        Open();
    }

    protected override void OnInitialize()
    {
        base.OnInitialize();
        foreach (var server in Regions.GetRegions())
        {
            var row = Clone(_regionSelectRow, _regionSelectRow.Transform.Parent);
            row.SetName(
                Regions.GetDisplayName(server),
                Texts.Get(Regions.IsPublicRegion(server.Location) ? "Play/HomeRegion" : "Play/PracticeRegion")
            );
            row.Clicked = () => StartRoutine(Select(server));
            _rows[server] = row;
        }
        // The serialized row is just the template for the clones, so it must not appear as a
        // region itself.
        _regionSelectRow.Hide();
    }

    protected override void OnOpen()
    {
        // Clears the pings of an earlier opening, so a region that has not answered yet shows a
        // red dash.
        foreach (var row in _rows.Values)
            row.SetPing("-", _redColor);
        StartRoutine(MeasurePings());
    }

    protected override void OnClose() => StopAllRoutines();

    public override void CloseFromButton()
    {
        _callback?.Invoke(null);
        base.CloseFromButton();
    }

    private IEnumerator Select(PhotonServer server)
    {
        // The popup stays open until the save has finished. If it is closed meanwhile, OnClose
        // stops this routine, and the server is not reported after the null from the close button.
        if (_saveSelection)
            yield return Regions.SaveRegion(server);
        // Close first, because the callback may open the next screen.
        var callback = _callback;
        Close();
        callback?.Invoke(server);
    }

    private IEnumerator MeasurePings()
    {
        while (true)
        {
            yield return null;
            // Creating a RoundTrip already sends its ping, so this line starts a measurement of
            // all regions at once.
            var trips = _rows.Keys.ToDictionary(server => server, server => new RoundTrip(server.Dns));
            // A round lasts about 3 seconds and looks at the results every 0.3 seconds, which
            // makes about ten looks before fresh pings are sent.
            for (var start = Time.UnscaledNow; Time.UnscaledNow - start < MeasureSeconds; )
            {
                // IsDone is checked before Result, which would otherwise block the game. A failed
                // ping (−1) is sent again and the row keeps its last text. Replacing the entry is
                // allowed here because the loop runs over _rows, not over trips.
                foreach (var (server, row) in _rows)
                    if (trips[server] is { IsDone: true } trip)
                        if (trip.Result < 0)
                            trips[server] = new RoundTrip(server.Dns);
                        else
                            row.SetPing($"{trip.Result}", ColorOf(trip.Result));
                yield return new WaitSeconds(LookSeconds);
            }
        }
    }

    private Color ColorOf(int ping) =>
        ping < GoodPing ? _greenColor
        : ping < FairPing ? _yellowColor
        : _redColor;
}
