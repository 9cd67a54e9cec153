using SkiaSharp;

namespace Kr.Engine;

/// <summary>The masks in force while graphics are painted one after the other.</summary>
internal sealed class ClipStack
{
    private readonly List<Mask> entered = [], wanted = [];
    private SKCanvas sheet = null!;
    private Canvas canvas = null!;

    public void Begin(SKCanvas onto, Canvas of)
    {
        sheet = onto;
        canvas = of;
    }

    public void End() => Leave(0);

    /// <summary>Puts a mask and those above it in force, and takes away the others.</summary>
    public void Enter(Mask? mask)
    {
        if (entered.Count == 0 ? mask == null : ReferenceEquals(entered[^1], mask)) return;
        wanted.Clear();
        for (; mask; mask = mask.Above) wanted.Add(mask);
        wanted.Reverse();
        int same = 0;
        while (same < entered.Count && same < wanted.Count && ReferenceEquals(entered[same], wanted[same])) same++;
        Leave(same);
        for (; same < wanted.Count; same++)
        {
            entered.Add(wanted[same]);
            wanted[same].Begin(sheet, canvas);
        }
    }

    private void Leave(int depth)
    {
        for (int i = entered.Count - 1; i >= depth; i--)
        {
            entered[i].End(sheet, canvas);
            entered.RemoveAt(i);
        }
    }
}
