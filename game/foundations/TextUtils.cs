using System.Text.RegularExpressions;

namespace Korvanth.Vashmere.Common;

/// <summary>Texts of players are cleaned before they are shown, and texts with places for values never break a screen.</summary>
public static partial class TextUtils
{
    private const int LongestMessage = 1000;

    [GeneratedRegex("[<>]")]
    private static partial Regex Marks();

    /// <summary>"Format error" when the text and its values do not fit together.</summary>
    public static string Format(string msg, params object?[] args)
    {
        try
        {
            return string.Format(msg, args);
        }
        catch (Exception failure)
        {
            EngineLog.Exception(failure);
            return "Format error";
        }
    }

    /// <summary>Takes away what could open a mark.</summary>
    public static string CleanText(string text) => Marks().Replace(text, " ");

    public static string CleanNickName(string nickName)
    {
        const string allowed = " ()*-.:_";
        var clean = string.Create(
            nickName.Length,
            CleanText(nickName),
            static (into, from) =>
            {
                for (int i = 0; i < into.Length; i++)
                    into[i] = char.IsLetter(from[i]) || char.IsDigit(from[i]) || allowed.Contains(from[i]) ? from[i] : '_';
            }
        );
        return clean.Length == 0 ? "Empty" : clean;
    }

    public static string ToMessage(string message)
    {
        var clean = CleanText(message);
        return clean.Length <= LongestMessage ? clean : clean[..(LongestMessage - 3)] + "...";
    }

    public static string WrapText(string text, Color color) => $"<color={color}>{text}</color>";

    /// <summary>In a colour that always covers what is below.</summary>
    public static string WrapRgb(string text, Color color) => $"<color={color.ToString()[..7]}>{text}</color>";

    /// <summary>One line of the chat in a match. What only the own team reads has its author's colour throughout.</summary>
    public static string GetChatMessage(
        string author,
        string message,
        Color authorColor,
        Color textColor,
        bool targetAll,
        bool isSystemMessage
    ) =>
        isSystemMessage
            ? WrapText(message, authorColor) + "\r\n"
            : WrapText(author, authorColor) + WrapText(" : ", textColor) + WrapText(message, targetAll ? textColor : authorColor) + "\r\n";
}
