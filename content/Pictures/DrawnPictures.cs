/*
 * Registers pictures under resource paths, each with a function that draws it with a pen, so
 * registering itself draws nothing. The badge and the flare have one path each, while the coin
 * packs get numbered paths, one for each entry of the billing table. Each size constant serves
 * both as the size of the sprite and as the measure for the layout in its drawing method.
 */
using Kr.UI;

namespace Kr.Content;

/// <summary>Pictures that are drawn by code instead of being delivered as files.</summary>
internal static class DrawnPictures
{
    private const float BadgeSize = 356;
    private const int Teeth = 24;
    private const float PackSize = 144;
    private const float FlareSize = 256;

    private static readonly Color Sunlight = new(1, 0.86f, 0.62f);

    public static void Register()
    {
        Resources.Register(
            KrUIParagonLevelUpWindow.PARAGON_ICON_PATH, static () => Sprite.Drawn("Paragon", BadgeSize, BadgeSize, DrawBadge));
        Resources.Register(KrUIHelper.PATH_STARTMENU_FLARE, static () => Sprite.Drawn("Flare", FlareSize, FlareSize, DrawFlare));
        for (int i = 1; i <= KrBilling.iapCoinValues.Length; i++)
        {
            // A copy for each round: the functions would otherwise share the loop's counter and
            // see its final value when they run afterwards.
            int stacks = i;
            Resources.Register(KrBilling.IconPath + i, () => Sprite.Drawn("Coins", PackSize, PackSize, pen => DrawCoins(pen, stacks)));
        }
    }

    /// <summary>A cog as wreath, in the colours of gold.</summary>
    private static void DrawBadge(Pen pen)
    {
        const float Middle = BadgeSize / 2;
        const float Outer = 164;
        for (int i = 0; i < Teeth; i++)
        {
            // With 24 teeth they stand 15 degrees apart. Each turn counts from the upright
            // position, as Push and Pop enclose it.
            float turn = i * 360f / Teeth;
            pen.Push();
            pen.Turn(turn, Middle, Middle);
            pen.Fill(new(Middle - 12, Middle - Outer - 10, 24, 34), Palette.Yellow, 4);
            pen.Pop();
        }
        pen.Ring(Middle, Middle, Outer, 22, Palette.Yellow);
        pen.Ring(Middle, Middle, Outer - 32, 4, Palette.Yellow);
    }

    /// <summary>Low sun on an edge: a wide glow, a bright core, and a streak across.</summary>
    private static void DrawFlare(Pen pen)
    {
        const float Middle = FlareSize / 2;
        const float Core = 18;
        const int Steps = 40;
        const float StreakHeight = 3;
        // Faint discs lie on top of each other, so light adds up towards the middle, which all of
        // them cover. Squaring the share crowds the wide ones inwards: the 20th of 40 has a radius
        // of 32, not 64.
        for (int i = 1; i <= Steps; i++)
        {
            float share = i / (float)Steps;
            pen.Disc(Middle, Middle, Middle * share * share, Sunlight.WithAlpha(0.013f));
            pen.Disc(Middle, Middle, Core * share, Color.White.WithAlpha(0.045f));
        }
        var left = new Area(0, Middle - StreakHeight / 2, Middle, StreakHeight);
        pen.Fade(left, Color.White.WithAlpha(0), Color.White.WithAlpha(0.5f), across: true);
        pen.Fade(left with { X = Middle }, Color.White.WithAlpha(0.5f), Color.White.WithAlpha(0), across: true);
    }

    /// <summary>Stacks of coins side by side, each higher than the last.</summary>
    private static void DrawCoins(Pen pen, int stacks)
    {
        const float Width = 24, Height = 12, Gap = 4;
        // Centres the row, whose last stack has no gap after it: three stacks take 3 * 28 - 4 = 80
        // of 144, which leaves 32 on the left.
        float left = (PackSize - stacks * (Width + Gap) + Gap) / 2;
        // The first stack has two coins and each further one has one more, piled up from the
        // bottom in steps of 14.
        for (int stack = 0; stack < stacks; stack++)
            for (int coin = 0; coin <= stack + 1; coin++)
                pen.Fill(new(left + stack * (Width + Gap), PackSize - 16 - (coin + 1) * (Height + Gap / 2), Width, Height),
                    Palette.Yellow, Height / 2);
    }
}
