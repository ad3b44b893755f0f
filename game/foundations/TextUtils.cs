using System.Text.RegularExpressions;

namespace Korvanth.Vashmere.Common;

/// <summary>Cleans texts of players before they are displayed, and formats texts without throwing exceptions.</summary>
public static partial class TextUtils
{
    private const int LongestMessage = 1000;

    [GeneratedRegex("[<>]")]
    private static partial Regex Marks();

    /// <summary>Returns "Format error" if the text and its values do not match.</summary>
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

    /// <summary>Removes characters that could start a formatting tag.</summary>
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

    /// <summary>The colour is always opaque.</summary>
    public static string WrapRgb(string text, Color color) => $"<color={color.ToString()[..7]}>{text}</color>";

    /// <summary>One line of the chat. Messages to the team are completely in the author's colour.</summary>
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
