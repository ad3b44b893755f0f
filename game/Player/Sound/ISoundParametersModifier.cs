namespace Korvanth.Vashmere.Player;

/// <summary>A component of a player that replaces some of their sounds before they are loaded.</summary>
public interface ISoundParametersModifier
{
    void ModifySoundParameters(ref PlayerSoundParameters parameters);
}
