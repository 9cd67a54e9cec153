using Kr.Localization;

namespace Kr.UI;

/// <summary>A screen has one main button at most: the one thing to do next.</summary>
public enum Rank { Main, Other, Danger }

public readonly partial struct Kit
{
    /// <summary>A button with a word on it. The key tells the gamepad player what presses it, and is seen only then.</summary>
    public Button Button(Area at, string text, Action? clicked = null, Rank rank = Rank.Other, string? icon = null, string? key = null) =>
        Button<Button>(at, text, clicked, rank, icon, key);

    public T Button<T>(Area at, string text, Action? clicked = null, Rank rank = Rank.Other, string? icon = null, string? key = null)
        where T : Button, new()
    {
        Tones tones = TonesOf(rank), front = FrontOf(rank);
        Image plate = Plate(at, tones.Normal, name: text.Length > 0 ? text : "Button");
        T button = plate.Object.Add<T>();
        if (clicked is not null) button.Clicked.Add(clicked);
        ControlLook look = ControlLook.On(button, plate, tones);

        HorizontalLayout row = plate.Object.AddChild<HorizontalLayout>("Content");
        row.UiRect.Stretch(24, 0, 24, 0);
        row.Spacing = 12;
        row.Alignment = new(0.5f);
        if (key is not null) HideUnlessPressed(Key(row.Object, key, rank == Rank.Main), button);
        Image? image = icon is null ? null : InRow(row.Object, icon, 40);
        if (image) look.With(image, front);
        KrUIText label = row.Object.AddChild<KrUIText>("Label");
        Lettering.Strong.ApplyTo(label);
        label.Content = text;
        label.Wraps = false;
        label.IsPointerTarget = false;
        label.Align = TextAlign.Center;
        Shrinks(label);
        look.With(label, front);
        if (button is KrUIButton known)
        {
            known.imgButton = plate;
            known.imgIcon = image;
            known.textLabel = label;
        }
        return button;
    }

    /// <summary>A button of a screen, whose caption follows the player's language.</summary>
    public KrUIButton Button(Area at, KrText text, Action? clicked = null, Rank rank = Rank.Other, string? icon = null, string? key = null)
    {
        KrUIButton button = Button<KrUIButton>(at, text.ToString(), clicked, rank, icon, key);
        button.textLabel!.SetLocaKey(text);
        return button;
    }

    /// <summary>The colours of a button's plate.</summary>
    public static Tones TonesOf(Rank rank)
    {
        Color color = rank switch { Rank.Main => Palette.Yellow, Rank.Danger => Palette.Red, _ => Palette.Control };
        return new(color, Color.Mix(color, Color.Black, 0.2f), Palette.Raised);
    }

    /// <summary>The colours of what stands on it.</summary>
    public static Tones FrontOf(Rank rank) => Tones.Of(rank == Rank.Main ? Palette.OnYellow : Palette.Text);

    private static Image InRow(SceneObject row, string icon, float size)
    {
        Image image = row.AddChild<Image>("Icon");
        image.Sprite = Icons.Find(icon);
        image.PreservesAspect = true;
        image.IsPointerTarget = false;
        image.Object.Add<LayoutElement>(e => e.SetSize(size, size));
        return image;
    }

    /// <summary>A round button over the world.</summary>
    public Button RoundButton(float x, float y, float radius, string icon, Action? clicked = null, Color? color = null) =>
        RoundButton<Button>(x, y, radius, icon, clicked, color);

    public T RoundButton<T>(float x, float y, float radius, string icon, Action? clicked = null, Color? color = null)
        where T : Button, new()
    {
        Image plate = Disc(x, y, radius, Palette.Glass);
        plate.Object.Name = icon;
        T button = plate.Object.Add<T>();
        if (clicked is not null) button.Clicked.Add(clicked);
        Image image = In(plate, Area.Around(x, y, radius)).Icon(icon, x, y, radius * 1.12f, color ?? Palette.Text);
        ControlLook look = ControlLook.On(button, plate, new(Palette.Glass, Palette.Yellow, Palette.Glass), shrinks: false);
        look.Corner = radius;
        look.With(image, new(color ?? Palette.Text, Palette.OnYellow, Palette.Disabled));
        if (button is KrUIButton known)
        {
            known.imgButton = plate;
            known.imgIcon = image;
        }
        return button;
    }

    /// <summary>A square button with an icon, such as the arrows beside a value.</summary>
    public Button IconButton(Area at, string icon, Action? clicked = null, float turn = 0) => IconButton<Button>(at, icon, clicked, turn);

    public T IconButton<T>(Area at, string icon, Action? clicked = null, float turn = 0) where T : Button, new()
    {
        Image plate = Plate(at, Palette.Control, name: icon);
        T button = plate.Object.Add<T>();
        if (clicked is not null) button.Clicked.Add(clicked);
        Image image = In(plate, at).Icon(icon, at.MiddleX, at.MiddleY, MathF.Min(at.Width, at.Height) * 0.55f, Palette.Text);
        image.UiRect.LocalRotation = Turn.Euler(0, 0, -turn);
        Tones tones = TonesOf(Rank.Other);
        ControlLook.On(button, plate, tones with { Disabled = Palette.Raised.WithAlpha(0.5f) })
            .With(image, new(Palette.Text, Palette.Text, Palette.Control));
        if (button is KrUIButton known) known.imgIcon = image;
        return button;
    }

    /// <summary>Makes a whole card pressable: it gets a focus frame, and nothing else changes.</summary>
    public Button Pressable(Image card, Action? clicked = null) => Pressable<Button>(card, clicked);

    public T Pressable<T>(Image card, Action? clicked = null) where T : Button, new()
    {
        T button = card.Object.Add<T>();
        if (clicked is not null) button.Clicked.Add(clicked);
        ControlLook.On(button, null, default, shrinks: false);
        return button;
    }
}
