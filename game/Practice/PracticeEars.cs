using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Practice;

/// <summary>Lets a bot hear shots and running steps of enemies, and tools at the bomb. The positions it gets are slightly wrong.</summary>
internal sealed class PracticeEars(PracticeSkill skill, PracticeMemory memory)
{
    /// <summary>Slower steps are silent. In metres per second.</summary>
    private const float QuietSpeed = 2.6f;

    /// <summary>The range of silenced shots as a fraction of the normal range.</summary>
    private const float SilencedShare = 0.3f;
    private const float ShotSeconds = 0.3f;

    /// <summary>The distance at which a player who defuses the bomb can be heard, in metres.</summary>
    private const float ToolsHeard = 15;

    /// <summary>The error of a heard position as a fraction of the distance.</summary>
    private const float Error = 0.15f;

    public void Listen(PlayerController own)
    {
        var here = own.Transform.Position;
        var ears = own.GetController<PlayerSoundController>();
        foreach (var other in PlayerManager.Instance.RemotePlayers)
        {
            if (!PracticeEyes.IsEnemy(own, other))
                continue;
            var place = other.Transform.Position;
            var away = Vector3.Distance(place, here);
            if (away > HeardFrom(other) || !HasJustFired(other) && !ears.CanHear(place))
                continue;
            var error = away * Error;
            memory.Note(other, place + new Vector3(Rand.Range(-error, error), 0, Rand.Range(-error, error)));
        }
    }

    private float HeardFrom(PlayerController other)
    {
        if (HasJustFired(other))
            return skill.Settings.ShotsHeard * (((GunController)other.Weaponry.CurrentWeapon!).Sound.IsSilent ? SilencedShare : 1);
        if (other.Weaponry.Kit is DefuseKitController { IsInProgress: true })
            return ToolsHeard;
        return LevelWays.Flat(other.Movement.Velocity()) > QuietSpeed ? skill.StepsHeard : 0;
    }

    private static bool HasJustFired(PlayerController other) =>
        other.Weaponry.CurrentWeapon is GunController gun && Time.Now - gun.Sound.LastShotTime < ShotSeconds;
}
