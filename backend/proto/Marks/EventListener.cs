namespace Korvanth.RpcSupport;

/// <summary>The name by which the backend refers to this event listener.</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Interface)]
public sealed class EventListener(string name) : Attribute
{
    public string Name { get; } = name;
}
