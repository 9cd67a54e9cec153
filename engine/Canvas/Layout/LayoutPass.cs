namespace Kr.Engine;

/// <summary>Finds new places for what layout groups hold, once before each picture and only where something has changed.</summary>
public static class LayoutPass
{
    /// <summary>Layouts that change sizes on which they depend themselves would never come to rest.</summary>
    private const int MostRounds = 8;

    private static readonly List<UiRect> marked = [], round = [];

    /// <summary>Something has changed since the last pass.</summary>
    internal static bool IsWaiting => marked.Count > 0;

    /// <summary>A rectangle, or what is on it, may want another size.</summary>
    internal static void Mark(UiRect rect)
    {
        UiRect? top = rect.IsLaidOut ? rect : null;
        for (UiRect? parent = rect.ParentRect; parent is { IsLaidOut: true }; parent = parent.ParentRect) top = parent;
        if (top is not null && !marked.Contains(top)) marked.Add(top);
    }

    internal static void Run()
    {
        for (int i = 0; marked.Count > 0 && i < MostRounds; i++)
        {
            round.Clear();
            round.AddRange(marked);
            marked.Clear();
            foreach (UiRect rect in round)
                if (!rect.Object.IsDestroyed && rect.Object.ActiveInHierarchy) LayOut(rect);
        }
        marked.Clear();
    }

    /// <summary>Lays out everything at and below an object at once, for code that needs the sizes now.</summary>
    public static void Now(SceneObject thing)
    {
        Mark(thing.UiRect);
        Run();
    }

    private static void LayOut(UiRect rect)
    {
        Ask(rect, 0);
        Place(rect, 0);
        Ask(rect, 1);
        Place(rect, 1);
    }

    private static void Ask(UiRect rect, int axis)
    {
        List<SceneObject> children = rect.Object.Children;
        for (int i = 0; i < children.Count; i++)
            if (children[i].ActiveInHierarchy && children[i].Transform is UiRect { IsLaidOut: true } child) Ask(child, axis);
        if (!rect.Layout) return;
        if (axis == 0) rect.Layout.ComputeHorizontal(); else rect.Layout.ComputeVertical();
    }

    private static void Place(UiRect rect, int axis)
    {
        if (rect.Fitter) rect.Fitter.Apply(axis);
        if (rect.Layout && axis == 0) rect.Layout.SetHorizontal();
        else if (rect.Layout) rect.Layout.SetVertical();
        List<SceneObject> children = rect.Object.Children;
        for (int i = 0; i < children.Count; i++)
            if (children[i].ActiveInHierarchy && children[i].Transform is UiRect { IsLaidOut: true } child) Place(child, axis);
    }
}
