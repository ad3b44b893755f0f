namespace Korvanth.Vashmere.Player;

/// <summary>Plays hits on a player: without direction for the player, at the place of the hit for everybody else.</summary>
internal class HitSoundEmitter(HitSound events)
{
    private readonly AudioEvent _headshot = Audio.GetEvent(events.HeadshotEvent);
    private readonly AudioEvent _body = Audio.GetEvent(events.BodyEvent);

    public void PlayHit(bool isHeadshot, bool hasHelmet, int damage)
    {
        var sound = Create(isHeadshot, hasHelmet);
        sound.Set(SoundParameters.Damage, damage);
        sound.Start();
        sound.Release();
    }

    public void PlayHitAt(Vector3 place, bool isHeadshot, bool hasHelmet)
    {
        var sound = Create(isHeadshot, hasHelmet);
        sound.SetPosition(place);
        sound.Set(SoundParameters.Obstruction, GameplayUtils.GetVisibilityFactor(place));
        sound.Start();
        sound.Release();
    }

    private AudioInstance Create(bool isHeadshot, bool hasHelmet)
    {
        var sound = (isHeadshot ? _headshot : _body).Create();
        if (isHeadshot)
            sound.Set(SoundParameters.Helmet, hasHelmet ? 1 : 0);
        return sound;
    }
}

/// <summary>Plays hits of weapons that have their own sounds.</summary>
/// <param name="heardDistance">The largest distance from the camera, in metres, at which it is played.</param>
internal sealed class WeaponHitSoundEmitter(HitSound events, float heardDistance) : HitSoundEmitter(events)
{
    public float HeardDistance => heardDistance;
}
