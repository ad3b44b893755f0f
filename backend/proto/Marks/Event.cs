namespace Korvanth.RpcSupport;

/// <summary>
/// The name of the event that the method handles. Upper and lower case matter, and events with an unknown name are dropped.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class Event(string name) : Attribute
{
    public string Name { get; } = name;
}
