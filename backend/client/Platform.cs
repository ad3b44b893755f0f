namespace Korvanth.Zenk;

/// <summary>The device's kind, as the backend knows it. A desktop is none that it knows.</summary>
public enum Platform
{
    Unknown = 0,
    Android = 1,
    Ios = 2,
}
