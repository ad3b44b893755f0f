/*
 * Follows one bot and writes a line whenever its situation changes. The caller passes the time and
 * the state of the match to Watch, which looks at most every half second and lets Describe compare
 * the situation with the last one. A new line can also bring a picture, at most every three
 * seconds.
 */
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Practice;

namespace Sim;

/// <summary>Writes down what a single bot does, and keeps pictures of what it sees.</summary>
/// <param name="folder">The folder for the pictures, or null for none.</param>
internal sealed class Diary(Client client, PracticeMind mind, TextWriter output, string? folder)
{
    private const double Pause = 0.5,
        PicturePause = 3;

    /// <summary>
    /// Compared by value to decide whether a line is worth writing. Place, exact speed and health
    /// are left out, because they change so often that nearly every look would give a line.
    /// </summary>
    private readonly record struct Entry(PracticeAim? Aim, bool Fights, string Weapon, bool Stands);

    /// <summary>
    /// The weapon is null at first, but Describe always fills it in, so the first look at a living
    /// player gives a line.
    /// </summary>
    private Entry _last;
    private double _next,
        _nextPicture;
    private string? _folder = folder;

    public void Watch(double now, byte state)
    {
        // Runs on each call and before the pause is checked, because the bot switches these things
        // off again.
        if (_folder != null)
            client.Do(Album.DrawEverything);
        if (now < _next)
            return;
        _next = now + Pause;
        if (client.Do(() => Describe(now, state)) is not { } line)
            return;
        output.WriteLine(line);
        if (_folder == null || now < _nextPicture)
            return;
        _nextPicture = now + PicturePause;
        Directory.CreateDirectory(_folder);
        if (!client.SavePicture(Path.Combine(_folder, $"{now:0000.0}.png")))
        {
            output.WriteLine("There are no pictures without a screen.");
            // Ends the attempts for good, and the drawing above with them. The lines go on.
            _folder = null;
        }
    }

    /// <summary>Returns null if nothing has changed.</summary>
    private string? Describe(double now, byte state)
    {
        if (!GameController.HasInstance || PlayerManager.Instance.LocalPlayer is not { IsInstantiated: true, IsDead: false } player)
            return null;
        var (place, speed) = (player.Transform.Position, LevelWays.Flat(player.Movement.Velocity()));
        var weapon = player.Weaponry.CurrentWeapon?.WeaponId.ToString() ?? "nothing";
        var entry = new Entry(mind.Aim, mind.SeesEnemy, weapon, speed < 0.3f);
        if (entry == _last)
            return null;
        _last = entry;
        var aim = mind.Aim is { } plan
            ? $"{plan.Deed} {plan.Place:0}{(plan.Via is { } via ? $" via {via:0}" : "")}"
                + $"{(plan.IsQuiet ? " quiet" : "")}{(plan.IsHasty ? " hasty" : "")}{(plan.IsUrgent ? " urgent" : "")}{(plan.Screen != null ? " smoke" : "")}"
            : "-";
        var enemies = PlayerManager.Instance.RemotePlayers.Where(other => !other.IsDead && other.Team != player.Team).ToArray();
        // Min throws on an empty array, so without enemies the distance is 0.
        var nearest = enemies.Length > 0 ? enemies.Min(other => Vector3.Distance(other.Transform.Position, place)) : 0;
        return $"{now:0.0} [{state}] {player.Team} at {place:0.0} {speed:0.0} m/s, {weapon}, {player.Owner!.GetHealth()} health"
            + $"{(mind.SeesEnemy ? ", FIGHTS" : "")}, {enemies.Length} enemies, nearest {nearest:0} m; {aim}";
    }
}
