namespace Korvanth.Zenk;

/// <summary>The client was used incorrectly or at the wrong time. Errors of the backend have other types.</summary>
public class ZenkException(string message) : Exception(message);
