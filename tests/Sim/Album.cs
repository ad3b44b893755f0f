using System.Text.RegularExpressions;
using Korvanth.Workshop;

namespace Sim;

/// <summary>Keeps pictures of a client's screen: whenever a text appears that was never there before, when a phase begins, and after a pause.</summary>
internal sealed partial class Album(Client client, string folder)
{
    private const double LongestPause = 30;

    /// <summary>The time in milliseconds that a picture waits for pictures of weapons and players.</summary>
    private const int LongestDrawing = 3000;

    /// <summary>Seconds until a new text has faded in.</summary>
    private const double Fading = 0.4;

    private readonly HashSet<string> _known = [];
    private double _next;
    private byte _state;

    public void Watch(double now, byte state)
    {
        var isNew = state != _state;
        _state = state;
        foreach (var text in client.Do(FindTexts))
            isNew |= _known.Add(Digits().Replace(text, "0"));
        if (isNew)
            _next = Math.Min(_next, now + Fading);
        if (now < _next)
            return;
        _next = now + LongestPause;
        client.Do(() => SpinWait.SpinUntil(Recipes.FinishPictures, LongestDrawing));
        client.SavePicture(Path.Combine(folder, $"{now:0000.0}-{state}.png"));
    }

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
