using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Tests.Match;

public sealed class ScopeTests
{
    [Fact]
    public void Scopes_and_red_dots_magnify_until_the_player_dies()
    {
        using var match = new MatchBed(2);
        match.Start();
        Assert.Equal(58, View());
        foreach (var weapon in (WeaponId[])[WeaponId.M40, WeaponId.AKR12])
        {
            Take(weapon);
            Aim();
            match.Run(1);
            Assert.InRange(View(), 20, 21);
            Aim();
            match.Run(1);
            Assert.Equal(58, View(), 0.1f);
        }
        Take(WeaponId.M40);
        Aim();
        match.Run(1);
        match.Kill(1, 0);
        match.Run(0.2);
        Assert.Equal(58, View());

        float View() => match[0].Do(() => PlayerMainCamera.Instance.Camera.FieldOfView);

        void Take(WeaponId weapon)
        {
            match[0].Do(() => match.Player(0)!.Weaponry.AddWeaponById(weapon));
            match.Run(1.5);
        }

        void Aim()
        {
            match[0].Input.PressMouse(1);
            match.Run(0.05);
            match[0].Input.ReleaseMouse(1);
        }
    }
}
