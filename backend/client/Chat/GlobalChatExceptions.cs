namespace Korvanth.Zenk.Chat.Exceptions;

/// <summary>The player is already joining or leaving a room.</summary>
public sealed class ServiceIsBusyException : Exception;

public sealed class GlobalChatAlreadySubscribedException : Exception;

public sealed class GlobalChatAlreadyUnsubscribedException : Exception;

public sealed class DoNotSubscribedToGlobalChatException : Exception;
