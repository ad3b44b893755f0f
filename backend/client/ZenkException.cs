namespace Korvanth.Zenk;

/// <summary>The client was used in a way, or at a moment, in which it can't work. Refusals of the backend are other failures.</summary>
public class ZenkException(string message) : Exception(message);
