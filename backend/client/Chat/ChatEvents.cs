/*
 * Carries the arguments of chat events. ChatEventArgs holds the conversation object itself, so
 * later changes show in it.
 */
namespace Korvanth.Zenk.Chat.Events;

public sealed record ChatEventArgs(ZenkChat ZenkChat);

public sealed record IncomingChatMsgEventArgs(ZenkChatMessage ChatMessage);

public sealed record UnreadChatsCountChangedEventArgs(int UnreadChatsCount);

public sealed record IncomingGlobalChatMsgEventArgs(ZenkChatMessage ChatMessage);
