namespace Korvanth.Vashmere.Player;

/// <summary>A component of a player's object that gives him other sounds than everybody's, before any of them is looked up.</summary>
public interface ISoundParametersModifier
{
    void ModifySoundParameters(ref PlayerSoundParameters parameters);
}
