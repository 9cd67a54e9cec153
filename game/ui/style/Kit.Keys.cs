namespace Kr.UI;

public readonly partial struct Kit
{
    /// <summary>The letter or icon of a gamepad button, seen while the gamepad is used.</summary>
    internal static void Key(SceneObject row, string key, bool onYellow)
    {
        Image plate = row.AddChild<Image>("Key");
        plate.Color = onYellow ? Palette.OnYellow : Palette.Text;
        plate.Corner = 20;
        plate.IsPointerTarget = false;
        float width = MathF.Max(40, Lettering.SmallStrong.Measure(key) + 24);
        plate.Object.Add<LayoutElement>(e => e.SetSize(width, 40));
        Text letter = plate.Object.AddChild<Text>("Letter");
        letter.UiRect.Stretch();
        Lettering.SmallStrong.ApplyTo(letter);
        letter.Content = key;
        letter.Align = TextAlign.Center;
        letter.Wraps = false;
        letter.Color = onYellow ? Palette.Text : Palette.OnYellow;
        letter.IsPointerTarget = false;
        row.GetOrAdd<PadOnly>().Add(plate.Object);
    }

    /// <summary>What the gamepad's buttons do here, at the right end of a row.</summary>
    public Legend Legend(Area row, params (string Key, string Text)[] entries)
    {
        Legend legend = Place<Legend>("Legend", row);
        legend.Set(entries);
        return legend;
    }

    /// <summary>Between two buttons that are pressed at once.</summary>
    private const char Together = '+';

    internal static void LegendEntry(SceneObject row, string key, string text)
    {
        HorizontalLayout entry = row.AddChild<HorizontalLayout>(text);
        entry.Spacing = 14;
        entry.Alignment = new(0, 0.5f);
        foreach (string button in key.Split(Together))
        {
            if (entry.Transform.ChildCount > 0) Label("+");
            Key(entry.Object, button, onYellow: false);
        }
        Label(text);

        void Label(string words)
        {
            Text label = entry.Object.AddChild<Text>("Label");
            Lettering.Small.ApplyTo(label);
            label.Content = words;
            label.Color = Palette.Text;
            label.Wraps = false;
            label.IsPointerTarget = false;
            Shrinks(label);
        }
    }
}
