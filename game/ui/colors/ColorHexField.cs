/*
 * Binds the generic field to Color; storing and notifying are inherited.
 */
namespace Korvanth.Vashmere.UI.ColorFields;

public class ColorHexField : Field<Color>;
