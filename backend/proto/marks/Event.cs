namespace Korvanth.RpcSupport;

/// <summary>Gives the name of the event that a listener's method handles. An event whose name nobody has is dropped, so its case matters.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class Event(string name) : Attribute
{
    public string Name { get; } = name;
}
