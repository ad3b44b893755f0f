namespace Korvanth.Base;

/// <summary>A static that changes and still belongs to all clients of the process: a device of which there is one, a count of something. It must bear several threads.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property | AttributeTargets.Event)]
public sealed class PerProcessAttribute : Attribute;
