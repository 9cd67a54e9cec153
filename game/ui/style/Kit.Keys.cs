namespace Kr.UI;

public readonly partial struct Kit
{
    /// <summary>The letter or icon of a gamepad button, seen while the gamepad is used.</summary>
    internal static void Key(SceneObject row, string key, bool onYellow)
    {
        Image plate = row.AddChild<Image>("Key");
        (plate.Color, plate.Corner, plate.IsPointerTarget) = (onYellow ? Palette.OnYellow : Palette.Text, 20, false);
        float width = MathF.Max(40, Lettering.SmallStrong.Measure(key) + 24);
        plate.Object.Add<LayoutElement>(e => (e.MinWidth, e.PreferredWidth, e.MinHeight, e.PreferredHeight) = (width, width, 40, 40));
        Text letter = plate.Object.AddChild<Text>("Letter");
        letter.UiRect.Stretch();
        Lettering.SmallStrong.ApplyTo(letter);
        (letter.Content, letter.Align, letter.Wraps) = (key, TextAlign.Center, false);
        (letter.Color, letter.IsPointerTarget) = (onYellow ? Palette.Text : Palette.OnYellow, false);
        row.GetOrAdd<PadOnly>().Add(plate.Object);
    }

    /// <summary>What the gamepad's buttons do here, at the right end of a row.</summary>
    public Legend Legend(Area row, params (string Key, string Text)[] entries)
    {
        Legend legend = Place<Legend>("Legend", row);
        legend.Set(entries);
        return legend;
    }

    internal static void LegendEntry(SceneObject row, string key, string text)
    {
        HorizontalLayout entry = row.AddChild<HorizontalLayout>(text);
        (entry.Spacing, entry.Alignment) = (14, new(0, 0.5f));
        Key(entry.Object, key, onYellow: false);
        Text label = entry.Object.AddChild<Text>("Label");
        Lettering.Small.ApplyTo(label);
        (label.Content, label.Color, label.Wraps, label.IsPointerTarget) = (text, Palette.Text, false, false);
    }
}
