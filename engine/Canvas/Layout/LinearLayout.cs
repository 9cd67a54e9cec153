/*
 * Lines children up along axis (0 across, 1 down) and aligns each by itself on the other axis.
 * LayoutPass first calls Compute, which adds up the children's wishes along the row and takes the
 * largest across it, then keeps the result in sizes. SetPlaces later reads the size the group
 * really got and gives the children their places. SetRow works from the stored totals, so Compute
 * must have run for an axis before SetPlaces does.
 */
namespace Kr.Engine;

/// <summary>Children one after the other.</summary>
public abstract class LinearLayout(int axis) : LayoutGroup
{
    /// <summary>
    /// Index 0 holds widths, 1 heights. Min and Preferred include padding and gaps, Flexible does
    /// not.
    /// </summary>
    private readonly LayoutSize[] sizes = new LayoutSize[2];
    private float spacing;
    private bool controlsWidth = true, controlsHeight = true, expandsWidth, expandsHeight;

    public float Spacing { get => spacing; set => Set(ref spacing, value); }

    /// <summary>Children get the width they ask for; otherwise they keep their own.</summary>
    public bool ControlsWidth { get => controlsWidth; set => Set(ref controlsWidth, value); }

    public bool ControlsHeight { get => controlsHeight; set => Set(ref controlsHeight, value); }

    /// <summary>Children share the room that is left over, whether they ask for it or not.</summary>
    public bool ExpandsWidth { get => expandsWidth; set => Set(ref expandsWidth, value); }

    public bool ExpandsHeight { get => expandsHeight; set => Set(ref expandsHeight, value); }

    public override float MinWidth => Asked(0).Min;

    public override float PreferredWidth => Asked(0).Preferred;

    public override float FlexibleWidth => sizes[0].Flexible;

    public override float MinHeight => Asked(1).Min;

    public override float PreferredHeight => Asked(1).Preferred;

    public override float FlexibleHeight => sizes[1].Flexible;

    public override void ComputeHorizontal() => Compute(0);

    public override void ComputeVertical() => Compute(1);

    public override void SetHorizontal() => SetPlaces(0);

    public override void SetVertical() => SetPlaces(1);

    private bool Controls(int along) => along == 0 ? controlsWidth : controlsHeight;

    private bool Expands(int along) => along == 0 ? expandsWidth : expandsHeight;

    /// <summary>Game code may ask before the next layout.</summary>
    private LayoutSize Asked(int along)
    {
        // While marks are waiting the stored sizes may be out of date, so they are worked out
        // again from the children.
        if (LayoutPass.IsWaiting) Compute(along);
        return sizes[along];
    }

    private LayoutSize SizeOf(UiRect child, int along)
    {
        float own = along == 0 ? child.Size.X : child.Size.Y;
        LayoutSize size = Controls(along) ? LayoutSize.Of(child, along) : new(own, own, 0);
        // Expanding lifts the flexible share to at least 1; a child that asks for 3 keeps 3.
        return Expands(along) ? size with { Flexible = MathF.Max(1, size.Flexible) } : size;
    }

    private void Compute(int along)
    {
        float margin = along == 0 ? Padding.Across : Padding.Down;
        float min = 0f;
        float preferred = 0f;
        float flexible = 0f;
        // Reading Children refills one list per group, so it must not be read again inside the
        // loop.
        List<UiRect> children = Children;
        foreach (UiRect child in children)
        {
            LayoutSize size = SizeOf(child, along);
            if (along == axis)
            {
                min = min + size.Min;
                preferred = preferred + size.Preferred;
                flexible = flexible + size.Flexible;
            }
            else
            {
                min = MathF.Max(min, size.Min);
                preferred = MathF.Max(preferred, size.Preferred);
                flexible = MathF.Max(flexible, size.Flexible);
            }
        }
        // Three children with spacing 5 have gaps of 10; Max keeps an empty group from getting a
        // negative gap.
        float gaps = along == axis ? spacing * Math.Max(0, children.Count - 1) : 0;
        sizes[along] = new(min + gaps + margin, preferred + gaps + margin, flexible);
    }

    private void SetPlaces(int along)
    {
        float first = along == 0 ? Padding.Left : Padding.Top;
        float room = (along == 0 ? UiRect.Size.X : UiRect.Size.Y) - (along == 0 ? Padding.Across : Padding.Down);
        if (along == axis) SetRow(along, first, room);
        else
            foreach (UiRect child in Children)
            {
                LayoutSize size = SizeOf(child, along);
                // With min 20 and preferred 60, a room of 100 gives 60, or 100 if the child is
                // flexible; a room of 10 still gives 20, and the child sticks out.
                float length = Controls(along)
                    ? Math.Clamp(room, size.Min, size.Flexible > 0 ? MathF.Max(size.Min, room) : MathF.Max(size.Min, size.Preferred))
                    : size.Preferred;
                child.SetAlong(along, first + (room - length) * Share(along), length, Controls(along));
            }
    }

    private void SetRow(int along, float at, float room)
    {
        List<UiRect> children = Children;
        LayoutSize all = sizes[along];
        // The stored total contains the margin but room does not, so it is taken off before
        // comparing.
        float margin = along == 0 ? Padding.Across : Padding.Down, left = room - (all.Preferred - margin);
        // With too little room everybody gives up the same share of what is above its smallest size.
        float generosity = left >= 0 || all.Preferred <= all.Min
            ? 1
            : Math.Clamp((room + margin - all.Min) / (all.Preferred - all.Min), 0, 1);
        // Two children of 60 with spacing 10 in a room of 190 leave 60; flexible shares 1 and 2
        // make them 80 and 100 long.
        float perFlexible = left > 0 && all.Flexible > 0 ? left / all.Flexible : 0;
        // Nobody takes the spare room, so the whole row moves by its alignment.
        if (left > 0 && perFlexible == 0) at += left * Share(along);
        foreach (UiRect child in children)
        {
            LayoutSize size = SizeOf(child, along);
            float length = float.Lerp(size.Min, size.Preferred, generosity) + size.Flexible * perFlexible;
            float own = Controls(along) ? length : size.Preferred;
            // A child that keeps its own size is aligned within its slot, and the next one starts
            // after the slot, not after the child.
            child.SetAlong(along, at + (length - own) * Share(along), own, Controls(along));
            at += length + spacing;
        }
    }

    /// <summary>How much of the free room lies before the children.</summary>
    private float Share(int along) => along == 0 ? Alignment.X : 1 - Alignment.Y;
}

/// <summary>Children side by side, from left to right.</summary>
public sealed class HorizontalLayout() : LinearLayout(0);

/// <summary>Children below one another.</summary>
public sealed class VerticalLayout() : LinearLayout(1);
