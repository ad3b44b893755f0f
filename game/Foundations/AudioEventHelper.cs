namespace Korvanth.Vashmere.Common;

public static class AudioEventHelper
{
    /// <summary>Returns the index of a sound's parameter. A playing sound's parameters are set by index.</summary>
    public static int GetParameterIndex(AudioEvent eventDescription, string parameterName) => eventDescription.GetParameter(parameterName);
}
