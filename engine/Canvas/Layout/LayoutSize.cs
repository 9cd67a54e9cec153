namespace Kr.Engine;

/// <summary>How long a rectangle wants to be along one axis: 0 across, 1 down.</summary>
internal readonly record struct LayoutSize(float Min, float Preferred, float Flexible)
{
    /// <summary>
    /// Asks the components of an object; for each of the three values the highest priority decides, and among equals the largest.
    /// </summary>
    public static LayoutSize Of(UiRect rect, int axis)
    {
        (float, int MinValue) min = (0f, int.MinValue);
        (float, int MinValue) preferred = (0f, int.MinValue);
        (float, int MinValue) flexible = (0f, int.MinValue);
        List<Component> components = rect.Object.ComponentList;
        for (int i = 0; i < components.Count; i++)
        {
            if (components[i] is not ILayoutElement element || !components[i].IsActiveAndEnabled) continue;
            int priority = element.LayoutPriority;
            Take(ref min, axis == 0 ? element.MinWidth : element.MinHeight, priority);
            Take(ref preferred, axis == 0 ? element.PreferredWidth : element.PreferredHeight, priority);
            Take(ref flexible, axis == 0 ? element.FlexibleWidth : element.FlexibleHeight, priority);
        }
        return new(min.Item1, MathF.Max(min.Item1, preferred.Item1), flexible.Item1);
    }

    private static void Take(ref (float Value, int Priority) best, float value, int priority)
    {
        if (value < 0 || priority < best.Priority) return;
        best = (priority > best.Priority ? value : MathF.Max(best.Value, value), priority);
    }
}
