/*
 * Finds on each update the item with the smallest horizontal distance to centerItem and eases the
 * panel until that item sits there. Init must run first: it measures the spacing from the first
 * two items and registers for updates. Between OnBeginDrag and OnEndDrag the panel is left alone,
 * but Nearest keeps following.
 */
namespace Kr.UI;

/// <summary>Keeps the item of a row that is nearest to a marker right under it.</summary>
public class KrUISnapScrollRect : KrBehaviour
{
    public float lerpSpeed = 20;
    [Unused] public UiRect panel = null!, centerItem = null!;

    /// <summary>At least two, at equal distances.</summary>
    [Unused] public UiRect[] scrollItems = [];

    private bool dragging;
    private float itemDistance;

    /// <summary>The item under the marker.</summary>
    public int Nearest { get; private set; }

    public override void Init()
    {
        itemDistance = MathF.Abs(scrollItems[1].AnchoredPosition.X - scrollItems[0].AnchoredPosition.X);
        RegisterForUpdate(KrUIManager.Instance);
    }

    public virtual void OnBeginDrag(PointerEvent e) => dragging = true;

    [Unused] public virtual void OnDrag(PointerEvent e) { }

    public virtual void OnEndDrag(PointerEvent e) => dragging = false;

    public override void OnUpdate()
    {
        float least = float.MaxValue;
        for (int i = 0; i < scrollItems.Length; i++)
        {
            float distance = MathF.Abs(centerItem.Position.X - scrollItems[i].Position.X);
            if (distance < least)
            {
                least = distance;
                Nearest = i;
            }
        }
        if (dragging) return;
        Vector2 place = panel.AnchoredPosition;
        // With a spacing of 200 and Nearest at 2 the goal is -400; after 0.016 s at speed 20, a
        // panel at -300 goes 0.32 of the way, to -332. The clamp keeps a long frame from
        // overshooting.
        panel.AnchoredPosition =
            place with { X = float.Lerp(place.X, -Nearest * itemDistance, Math.Clamp(Clock.UnscaledDelta * lerpSpeed, 0, 1)) };
    }
}
