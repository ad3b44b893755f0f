/*
 * Reads what one client knows about its player, and finds where two players have fared
 * differently. Sums are numbers that are compared by their growth between two moments, while
 * Things are texts that are compared as they stand. A value that does not apply, such as
 * ammunition for the dead, gets no key, and Compare passes over keys that it cannot pair. A new
 * value therefore needs a choice between the two dictionaries, and must be left out when it has no
 * meaning.
 */
using Korvanth.Rooms.Match;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Match.ArmsRace;
using Korvanth.Vashmere.Match.KingOfTheHill;
using Korvanth.Vashmere.Missions;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.UI;
using Korvanth.Vashmere.Weapons;
using Korvanth.Zenk;
using Korvanth.Zenk.Stats;

namespace Sim;

/// <summary>What a player has and sees, as their own client knows it.</summary>
internal sealed record Standing(IReadOnlyDictionary<string, int> Sums, IReadOnlyDictionary<string, string> Things)
{
    /// <summary>In these modes, players get random weapons in each life.</summary>
    private static bool HasRandomWeapons => GameController.Instance is { } match && match.GetGameMode() is "Arcade" or "Escalation";

    /// <summary>The kind of difference between one who lives and one who is dead.</summary>
    public const string Life = "life";
    public const string Score = "score";
    private const string Health = "health";
    private const string Weapons = "weapons";
    private const string Ammunition = "ammunition";
    private const string WeaponInHand = "weapon in hand";

    /// <summary>What players only have in one life.</summary>
    public static readonly string[] Belongings = [Health, Weapons, Ammunition, WeaponInHand];

    /// <summary>
    /// Everything is read inside Do, because the static instances must be those of client i.
    /// </summary>
    public static Standing Of(Stage stage, int i) =>
        stage[i]
            .Do(() =>
            {
                // GetThings returns a new dictionary even outside a room, so the rewards can be
                // added in either case.
                var things = GetThings();
                // The coins for the best players depend on the place.
                things["rewards"] = string.Join(' ', stage.RewardsOf(i).Where(reason => reason != ItemGrantReason.GoodGame));
                return new Standing(GetSums(), things);
            });

    private static Dictionary<string, int> GetSums()
    {
        var sums = new Dictionary<string, int>();
        if (PhotonNetwork.inRoom)
            AddMatch(sums, PhotonNetwork.player);
        if (ZenkPlayerApi.IsInitialized)
            AddAccount(sums, ZenkPlayerStatsService.Instance!);
        return sums;
    }

    private static void AddMatch(Dictionary<string, int> sums, PhotonPlayer player)
    {
        sums["money"] = player.GetMoney();
        sums[Score] = player.GetScore();
        sums["kills"] = player.GetKills();
        sums["deaths"] = player.GetDeaths();
        sums["assists"] = player.GetAssists();
        // From Winners on, this key is missing, and Compare skips the sum.
        if (PhotonNetwork.room!.GetGameStateId() < MatchStates.Winners)
            sums["kills with the weapon"] = player.GetWeaponKills();
    }

    private static void AddAccount(Dictionary<string, int> sums, ZenkPlayerStatsService stats)
    {
        foreach (var key in (string[])[StatKeys.LevelId, StatKeys.LevelXp])
            sums[key] = stats.GetIntStat(key);
        // Level and experience belong to the account and are read anywhere, but the counts below
        // need the room's mode for their keys.
        if (!GameController.HasInstance || !PhotonNetwork.inRoom)
            return;
        // The prefix keeps these account statistics apart from the room's own sums, such as
        // "kills".
        foreach (var key in (string[])[StatKeys.Kills, StatKeys.Deaths, StatKeys.Assists, StatKeys.Headshots, StatKeys.Damage])
            sums[$"counted {key}"] = stats.GetIntStat(StatKeys.OfMode(key, PhotonNetwork.room!.GetGameMode()));
        if (GameMissionManager.IsInitialized)
            foreach (var mission in GameMissionManager.Instance.Challenges)
                sums[$"mission {mission.Code}"] = GameMissionManager.Instance.GetGameMission(mission.Id)!.CurrentPoints;
    }

    private static Dictionary<string, string> GetThings()
    {
        // Outside a match, the state is the one thing to tell, so a returner who is stuck there
        // differs from a stayer in "state" and not in everything else too.
        if (!PhotonNetwork.inRoom || !GameController.HasInstance)
            return new() { ["state"] = "in no room" };
        var match = GameController.Instance;
        var things = new Dictionary<string, string> { ["state"] = $"{match.CurrentStateId}" };
        // A missing player and a dead one both become null, which AddLife notes as "dead".
        if (match.CurrentStateId < MatchStates.Winners)
            AddLife(things, match.PlayerController is { IsDead: false } player ? player : null);
        if (match.CurrentStateId < MatchStates.Winners && !match.IsFreeForAll)
            things["display"] = DescribeDisplay(match.Display.TeamGameStatsView.Transform);
        if (match is KingOfTheHillController hill)
            things["hill"] = $"{hill.GetDominantTeam()}";
        return things;
    }

    private static void AddLife(Dictionary<string, string> things, PlayerController? player)
    {
        things[Life] = player != null ? "alive" : "dead";
        if (player == null)
            return;
        // The dead never get here and have no belongings among their things. Next to a living
        // twin, they differ in Life alone, which is why Snapshot can forgive a missed round by
        // removing that one kind.
        things[Health] = $"{player.Health} with {player.Armor} armour";
        // The bomb has its own rules.
        var weapons = player
            .Weaponry.GetWeapons()
            .Where(weapon => weapon.WeaponId != WeaponId.Bomb)
            .OrderBy(weapon => weapon.WeaponId)
            .ToArray();
        // Twins cannot be expected to hold the same random weapons, so they need only agree on
        // whether they have a gun. The return also leaves out ammunition and the weapon in hand.
        if (HasRandomWeapons)
        {
            things[Weapons] = weapons.Any(weapon => weapon is GunController) ? "guns" : "no guns";
            return;
        }
        // The weapons are sorted by their id, so the order in which they were picked up makes no
        // difference.
        things[Weapons] = string.Join(' ', weapons.Select(weapon => weapon.WeaponId));
        things[Ammunition] = string.Join(' ', weapons.OfType<GunController>().Select(gun => $"{gun.Rounds.Magazine}/{gun.Rounds.Reserve}"));
        // With the bomb or nothing in hand, there is no entry, and the weapon in hand is not
        // compared.
        if (player.Weaponry.CurrentWeapon is { WeaponId: not WeaponId.Bomb } current)
            things[WeaponInHand] = $"{current.WeaponId}";
    }

    private static string DescribeDisplay(Transform display)
    {
        var texts = ((string[])["CtScore/Score", "TrScore/Score", "CtCount", "TrCount"]).Select(path =>
            display.Find(path)!.GetComponent<Label>()!.Text
        );
        // Scores of 3 and 2 with counts of 5 and 4 give "3 2 5 4", and " with a bomb" follows
        // while the bomb sign is active.
        return string.Join(" ", texts).Trim() + (display.Find("Clock/Bombed")!.SceneObject.Active ? " with a bomb" : "");
    }

    /// <summary>Finds what one player has got since an earlier moment and the other has not.</summary>
    public static IEnumerable<Difference> Compare(Standing before, Standing now, Standing othersBefore, Standing othersNow)
    {
        foreach (var (sum, value) in now.Sums)
        {
            // One of them may have left after the end.
            if (!othersNow.Sums.TryGetValue(sum, out var othersValue) || !before.Sums.TryGetValue(sum, out var earlier))
                continue;
            // Growth counts, so twins may start from different values: 800 to 1100 against 1000 to
            // 1500 gives "+300 instead of +500". If the other had no such sum before, their whole
            // present value counts as growth.
            var (own, other) = (value - earlier, othersValue - othersBefore.Sums.GetValueOrDefault(sum));
            if (own != other)
                yield return new(sum, $"{own:+0;-0;0} instead of {other:+0;-0;0}");
        }
        foreach (var (thing, value) in now.Things)
        {
            // Things that already differed before prove nothing, so they are passed over. Two
            // missing entries count as the same, so something that both have gained since is
            // compared.
            var wasSame = before.Things.GetValueOrDefault(thing) == othersBefore.Things.GetValueOrDefault(thing);
            if (wasSame && othersNow.Things.TryGetValue(thing, out var other) && value != other)
                yield return new(thing, $"{value} instead of {other}");
        }
    }
}

/// <param name="Kind">For adding up.</param>
internal sealed record Difference(string Kind, string Text)
{
    public override string ToString() => $"{Kind} {Text}";
}
