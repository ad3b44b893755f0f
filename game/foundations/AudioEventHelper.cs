namespace Korvanth.Vashmere.Common;

public static class AudioEventHelper
{
    /// <summary>The number by which a sound's parameter is set while it plays.</summary>
    public static int GetParameterIndex(AudioEvent eventDescription, string parameterName) => eventDescription.GetParameter(parameterName);
}
