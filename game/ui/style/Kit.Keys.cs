/*
 * Builds gamepad hints: a letter on a plate, alone or as part of a legend entry. LegendEntry
 * splits its key text and calls Key for each button; Key makes the plate and leaves its width and
 * letter to ChangeKey, which can also put another button on a finished plate. HideUnlessPressed
 * and ChangeKey both set the alpha of the plate's CanvasGroup.
 */
namespace Kr.UI;

public readonly partial struct Kit
{
    /// <summary>The letter or icon of a gamepad button, seen while the gamepad is used.</summary>
    internal static SceneObject Key(SceneObject row, string key, bool onYellow)
    {
        Image plate = row.AddChild<Image>("Key");
        plate.Color = onYellow ? Palette.OnYellow : Palette.Text;
        plate.Corner = 20;
        plate.IsPointerTarget = false;
        plate.Object.Add<LayoutElement>();
        Text letter = plate.Object.AddChild<Text>("Letter");
        letter.UiRect.Stretch();
        Lettering.SmallStrong.ApplyTo(letter);
        letter.Align = TextAlign.Center;
        letter.Wraps = false;
        letter.Color = onYellow ? Palette.Text : Palette.OnYellow;
        letter.IsPointerTarget = false;
        row.GetOrAdd<PadOnly>().Add(plate.Object);
        // Comes last, because ChangeKey expects the plate to have its LayoutElement and its Text
        // already.
        ChangeKey(plate.Object, key);
        return plate.Object;
    }

    internal static void ChangeKey(SceneObject plate, string key)
    {
        const float Height = 40, Room = 24;
        // Short letters get a square plate, longer words a wider one: measured at 10 gives 40 by
        // 40, at 50 gives 74 by 40.
        plate.Get<LayoutElement>()!.SetSize(MathF.Max(Height, Lettering.SmallStrong.Measure(key) + Room), Height);
        plate.GetInChildren<Text>(includeInactive: true)!.Content = key;
        // HideUnlessPressed may have left an "A" at alpha 0, and the new key must not stay hidden
        // until the next state change.
        plate.GetOrAdd<CanvasGroup>().Alpha = 1;
    }

    /// <summary>A presses what is selected. On any other button it would promise what it doesn't do.</summary>
    private static void HideUnlessPressed(SceneObject key, Selectable button)
    {
        CanvasGroup fader = key.GetOrAdd<CanvasGroup>();
        Text letter = key.GetInChildren<Text>(includeInactive: true)!;
        // The letter is read at the time of the change, so the rule follows a later ChangeKey.
        button.StateChanged.Add(change => fader.Alpha =
            letter.Content == "A" && change.State is SelectableState.Normal or SelectableState.Highlighted ? 0 : 1);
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
            // "LB+RB" becomes plate, "+", plate, and then the text.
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
