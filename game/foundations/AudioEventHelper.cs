namespace Korvanth.Vashmere.Common;

public static class AudioEventHelper
{
    /// <summary>The index of a sound's parameter, for changing it while the sound plays.</summary>
    public static int GetParameterIndex(AudioEvent eventDescription, string parameterName) => eventDescription.GetParameter(parameterName);
}
