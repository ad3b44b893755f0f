/*
 * Loads three loadouts from assets written in the test and checks how they are drawn, when they
 * are available and which grenade MvpBonus adds to them. The draw is random, so it is judged by
 * how often each loadout comes first.
 */
using Korvanth.Vashmere.Match.Escalation;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Tests.Modes;

public sealed class LoadoutTests
{
    [Fact]
    public void Two_different_loadouts_are_offered_and_heavy_ones_more_often()
    {
        using var client = GameContent.With(
            (
                "Sets",
                """
                <Assets>
                  <LoadoutDefinition Path="Sets/Common" _primaryWeapon="AKR" _weight="30" _availableTeam="Tr" _otherSlots="GrenadeFlash; GrenadeHE"/>
                  <LoadoutDefinition Path="Sets/Rare" _primaryWeapon="AWM" _weight="5" _availableRoundA="3" _availableRoundB="5"/>
                  <LoadoutDefinition Path="Sets/Usual" _primaryWeapon="MP7" _otherSlots="GrenadeFlash; GrenadeHE; GrenadeSmoke"/>
                </Assets>
                """
            )
        );
        var (common, rare, usual) = (Get("Common"), Get("Rare"), Get("Usual"));

        // With just two candidates there is nothing to draw: both are offered, in the order given.
        Assert.Equal([common, rare], LoadoutOffer.Draw([common, rare]));
        var first = new Dictionary<LoadoutDefinition, int>
        {
            [common] = 0,
            [rare] = 0,
            [usual] = 0,
        };
        for (var i = 0; i < 3000; i++)
        {
            var offered = LoadoutOffer.Draw([common, rare, usual]);
            Assert.Equal(2, offered.Distinct().Count());
            first[offered[0]]++;
        }
        // The weights are 30, 5 and 10, with a sum of 45.
        Assert.InRange(first[common], 1850, 2200);
        // Of 3000 draws, 30/45 should begin with the common loadout, which is 2000, and 5/45 with
        // the rare one, about 333. The ranges are wide enough for chance.
        Assert.InRange(first[rare], 230, 430);

        Assert.Equal([true, false], new[] { Team.Tr, Team.Ct }.Select(team => common.IsAvailable(team, round: 1)));
        // Round 0 passes although the loadout is limited to rounds 3 to 5.
        Assert.Equal([0, 3, 4, 5], Enumerable.Range(0, 8).Where(round => rare.IsAvailable(Team.Ct, round)));

        // The bonus is a grenade that the loadout lacks. Common has all but smoke, rare has none
        // and gets a flash, and usual has all three, so nothing is left to give.
        Assert.Equal(WeaponId.GrenadeSmoke, MvpBonus.For(common).WeaponId);
        Assert.Equal(WeaponId.GrenadeFlash, MvpBonus.For(rare).WeaponId);
        Assert.Null(MvpBonus.For(usual).WeaponId);

        static LoadoutDefinition Get(string name) => Assets.Load<LoadoutDefinition>("Sets/" + name)!;
    }
}
