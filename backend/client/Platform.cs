namespace Korvanth.Zenk;

/// <summary>The kind of device for the backend, which does not know desktop computers.</summary>
public enum Platform
{
    Unknown = 0,
    Android = 1,
    Ios = 2,
}
