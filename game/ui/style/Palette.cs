namespace Kr.UI;

/// <summary>Every colour of the interface. Screens never write a colour of their own.</summary>
public static class Palette
{
    // Signal colours: each has one meaning.
    public static readonly Color Yellow = Color.Hex(0xFFCC00);     // machines; the one thing to do next; focus
    public static readonly Color Blue = Color.Hex(0x00B9EE);       // places and navigation
    public static readonly Color Green = Color.Hex(0x009640);      // income, experience, building sites, cargo
    public static readonly Color Lime = Color.Hex(0x95C11F);       // values in the good range
    public static readonly Color Red = Color.Hex(0xD7001B);        // what deletes; too dark for text
    public static readonly Color BrightRed = Color.Hex(0xFE5036);  // spending; texts, bars and icons that warn

    // Surfaces, from the darkest up. Dark plates lie on a picture; on a plate, a raised thing is lighter.
    public static readonly Color Night = Color.Hex(0x0F0E0D);      // behind everything
    public static readonly Color Ground = Color.Hex(0x161513);     // panels; the only surface for text with coloured names
    public static readonly Color Raised = Color.Hex(0x25231F);     // cards and rows on a panel
    public static readonly Color Control = Color.Hex(0x38342E);    // buttons, tracks of bars
    public static readonly Color Edge = Color.Hex(0x7A7367);       // outlines that must be seen

    public static readonly Color Text = Color.White;
    public static readonly Color SoftText = Color.Hex(0xD2CBBF);
    public static readonly Color Disabled = Color.Hex(0x918A7E);
    public static readonly Color OnYellow = Night;

    // Plates over the moving world.
    public static readonly Color Glass = Color.Black.WithAlpha(0.75f);
    public static readonly Color DarkGlass = Color.Black.WithAlpha(0.85f);
    public static readonly Color Stripe = Color.White.WithAlpha(0.1f); // every other row of a table
    public static readonly Color Dimmed = Color.Black.WithAlpha(0.67f); // the world behind a window
}
