using System.Text.RegularExpressions;
using Korvanth.Vashmere.Controls;
using Korvanth.Vashmere.Game.Pause;
using Korvanth.Vashmere.Player;
using Korvanth.Workshop;
using static Korvanth.Rooms.Match.MatchStates;

namespace Sim;

/// <summary>
/// Keeps pictures of a client's screen: whenever a text appears that was never there before, when a phase begins, and after a pause. Once in
/// a match it opens all screens that players open with a key.
/// </summary>
internal sealed partial class Album
{
    private const double LongestPause = 30;

    /// <summary>The time in milliseconds that a picture waits for pictures of weapons and players.</summary>
    private const int LongestDrawing = 3000;

    /// <summary>Seconds until a new text has faded in.</summary>
    private const double Fading = 0.4;

    /// <summary>Seconds from the beginning of a round to the first key, and between two keys.</summary>
    private const double FirstKey = 2,
        KeyPause = 0.7;

    private readonly Client _client;
    private readonly string _folder;
    private readonly HashSet<string> _known = [];
    private readonly Queue<Action> _keys;
    private double _next;
    private double _nextKey = double.MaxValue;
    private byte _state;

    public Album(Client client, string folder)
    {
        (_client, _folder) = (client, folder);
        var input = client.Input;
        _keys = new([
            () => input.Press(Key.Tab),
            () => Keep("scoreboard"),
            () => input.Release(Key.Tab),
            () => input.Tap(Key.B),
            () => Keep("buying"),
            Close,
            () => input.Tap(Key.Y),
            () => Keep("chat"),
            Close,
            () => input.Tap(Key.Escape),
            () => Keep("pause"),
            () => client.Do(OpenVote),
            () => Keep("vote"),
            Close,
        ]);
    }

    /// <summary>Shows what players see but bots spare. A bot switches it off again in each match.</summary>
    public static void DrawEverything()
    {
        if (PlayerControls.Instance is { } controls)
            controls.Hud.Enabled = RagdollManager.Instance.LetsFall = ShadowsSystem.Instance.Enabled = true;
    }

    public void Watch(double now, byte state)
    {
        var isNew = state != _state;
        _state = state;
        if (isNew && state is Playing or RoundStarting && _nextKey == double.MaxValue)
            _nextKey = now + FirstKey;
        if (now >= _nextKey && _keys.TryDequeue(out var press))
        {
            _nextKey = now + KeyPause;
            press();
        }
        foreach (var text in _client.Do(FindTexts))
            isNew |= _known.Add(Digits().Replace(text, "0"));
        if (isNew)
            _next = Math.Min(_next, now + Fading);
        if (now < _next)
            return;
        _next = now + LongestPause;
        Keep($"{now:0000.0}-{state}");
    }

    private void Keep(string name)
    {
        _client.Do(() => SpinWait.SpinUntil(Recipes.FinishPictures, LongestDrawing));
        _client.SavePicture(Path.Combine(_folder, $"{name}.png"));
    }

    /// <summary>Modes without a shop or without votes don't open these screens.</summary>
    private void Close()
    {
        if (_client.Do(() => PlayerControls.Instance!.IsBlocked))
            _client.Input.Tap(Key.Escape);
    }

    private static void OpenVote() =>
        PauseHud.Instance!.GetComponentsInChildren<Button>().FirstOrDefault(tab => tab.SceneObject.Name == "Vote")?.Click();

    private static string[] FindTexts() => [.. Scenes.FindAll<Label>().Where(IsVisible).Select(label => label.Text)];

    private static bool IsVisible(Label label)
    {
        for (var place = label.Transform; place != null; place = place.Parent)
            if (place.GetComponent<CanvasGroup>() is { Alpha: < 0.5f })
                return false;
        return label.Color.A > 0;
    }

    [GeneratedRegex("[0-9]+")]
    private static partial Regex Digits();
}
