using System.Text.RegularExpressions;

namespace Korvanth.Vashmere.Common;

/// <summary>Prepares texts for display: removes markup from what players typed, and fills in values without ever throwing.</summary>
public static partial class TextUtils
{
    private static readonly Log _log = Log.GetLogger(nameof(TextUtils));

    [GeneratedRegex("[<>]")]
    private static partial Regex Marks();

    /// <summary>Fills in the values. Returns "Format error" if they do not fit the text.</summary>
    public static string Format(string msg, params object?[] args)
    {
        try
        {
            return string.Format(msg, args);
        }
        catch (Exception failure)
        {
            _log.Error(failure);
            return "Format error";
        }
    }

    /// <summary>Removes everything that could start a markup tag.</summary>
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
        return clean.Length <= TextLimits.ChatLine ? clean : clean[..(TextLimits.ChatLine - 3)] + "...";
    }

    public static string WrapText(string text, Color color) => $"<color={color}>{text}</color>";

    /// <summary>Wraps the text in a colour tag. The colour's alpha is ignored.</summary>
    public static string WrapRgb(string text, Color color) => $"<color={color.ToString()[..7]}>{text}</color>";

    /// <summary>Formats one line of the match chat. A message to the team only is coloured like its author's name.</summary>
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
