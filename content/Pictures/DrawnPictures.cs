using Kr.Engine;
using Kr.UI;

namespace Kr.Content;

/// <summary>Pictures that are drawn by code instead of being delivered as files.</summary>
internal static class DrawnPictures
{
    private const float BadgeSize = 356;
    private const int Teeth = 24;

    public static void Register() => Resources.Register(
        KrUIParagonLevelUpWindow.PARAGON_ICON_PATH, static () => Sprite.Drawn("Paragon", BadgeSize, BadgeSize, DrawBadge));

    /// <summary>A cog as wreath, in the colours of gold.</summary>
    private static void DrawBadge(Pen pen)
    {
        const float Middle = BadgeSize / 2;
        const float Outer = 164;
        for (int i = 0; i < Teeth; i++)
        {
            float turn = i * 360f / Teeth;
            pen.Push();
            pen.Turn(turn, Middle, Middle);
            pen.Fill(new(Middle - 12, Middle - Outer - 10, 24, 34), Palette.Yellow, 4);
            pen.Pop();
        }
        pen.Ring(Middle, Middle, Outer, 22, Palette.Yellow);
        pen.Ring(Middle, Middle, Outer - 32, 4, Palette.Yellow);
    }
}
