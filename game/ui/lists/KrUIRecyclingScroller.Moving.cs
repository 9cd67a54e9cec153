using System.Collections;

namespace Kr.UI;

// Jumps to an item, comes to rest on a cell, and goes round for ever.
public sealed partial class KrUIRecyclingScroller
{
    /// <summary>After a throw one cell comes to rest at a certain place. Places are shares of the view's or the cell's length.</summary>
    [Unused] public bool snapping;
    public float snapVelocityThreshold = 60, snapWatchOffset = 0.5f, snapJumpToOffset = 0.5f, snapCellCenterOffset = 0.5f;
    [Unused] public bool snapUseCellSpacing;
    public TweenType snapTweenType = TweenType.easeOutCubic;
    public float snapTweenTime = 0.25f;

    /// <summary>Raised with the cell index and the data index when a snap has ended.</summary>
    [Unused] public Action<KrUIRecyclingScroller, int, int>? scrollerSnapped;

    private bool loop, isSnapping, inertiaBefore;
    private float loopFirstPosition, loopRound, tweenTimePassed;
    private float restPosition = -1;
    private int snapCellIndex;
    private Routine? tween;

    public bool IsTweening { get; private set; }

    /// <summary>Begins again after its end.</summary>
    public bool Loop
    {
        get => loop;
        set
        {
            if (loop == value) return;
            float before = scrollPosition - (loop ? loopFirstPosition : 0);
            loop = value;
            if (!source.IsAlive()) return;
            Resize(keepPosition: false);
            ScrollPosition = before + (loop ? loopFirstPosition : 0);
        }
    }

    [Unused] public void ToggleLoop() => Loop = !Loop;

    private void SetLoopPositions()
    {
        int round = offsets.Count / 3;
        loopFirstPosition = loop ? GetScrollPositionForCellViewIndex(round, CellViewPositionEnum.Before) : 0;
        loopRound = loop ? GetScrollPositionForCellViewIndex(2 * round, CellViewPositionEnum.Before) - loopFirstPosition : 0;
    }

    /// <summary>Jumps back one round near the ends of an endless list. Every round looks the same, so nobody sees it.</summary>
    private void StayInTheMiddle()
    {
        if (loopRound <= 0) return;
        Vector2 velocity = ScrollRect.Velocity;
        if (scrollPosition < loopFirstPosition - ScrollRectSize) ScrollPosition += loopRound;
        else if (scrollPosition > loopFirstPosition + loopRound) ScrollPosition -= loopRound;
        else return;
        ScrollRect.Velocity = velocity;
    }

    /// <summary>
    /// Brings a point of an item to a point of the view; both are shares of their length. A jump that is under way gives up its callback,
    /// and the new one takes that much longer.
    /// </summary>
    public void JumpToDataIndex(int dataIndex, float scrollerOffset = 0, float cellOffset = 0, bool useSpacing = true,
        TweenType tweenType = TweenType.immediate, float tweenTime = 0, Action? jumpComplete = null)
    {
        if (!source.IsAlive() || offsets.Count == 0) return;
        float size = cellOffset == 0 ? 0 : source.GetCellViewSize(this, dataIndex);
        if (cellOffset != 0 && useSpacing) size += dataIndex > 0 && dataIndex < NumberOfCells - 1 ? 2 * spacing : spacing;
        float target = GetScrollPositionForDataIndex(dataIndex,
            CellViewPositionEnum.Before) + size * cellOffset - scrollerOffset * ScrollRectSize;
        if (loop) target = NearestRound(target);
        target = Math.Clamp(target, 0, LastPosition);
        if (useSpacing) target = Math.Clamp(target - padding.Left, 0, LastPosition);
        if (IsTweening)
        {
            tween?.Stop();
            tweenTime += tweenTimePassed;
            if (isSnapping && jumpComplete != SnapJumpComplete) EndSnap();
        }
        tween = StartRoutine(TweenPosition(tweenType, tweenTime, scrollPosition, target, jumpComplete));
    }

    private float NearestRound(float target)
    {
        while (target - scrollPosition > loopRound / 2) target -= loopRound;
        while (scrollPosition - target > loopRound / 2) target += loopRound;
        return target;
    }

    private IEnumerator TweenPosition(TweenType type, float time, float start, float end, Action? tweenComplete)
    {
        if (type != TweenType.immediate && time > 0)
        {
            ScrollRect.Velocity = Vector2.Zero;
            IsTweening = true;
            scrollerTweeningChanged?.Invoke(this, true);
            for (tweenTimePassed = 0; tweenTimePassed < time; tweenTimePassed += Clock.UnscaledDelta)
            {
                ScrollPosition = Tweens.Between(type, start, end, tweenTimePassed / time);
                yield return null;
            }
        }
        ScrollPosition = end;
        tweenTimePassed = 0;
        IsTweening = false;
        tweenComplete?.Invoke();
        scrollerTweeningChanged?.Invoke(this, false);
    }

    /// <summary>Lets the cell at the watched place come to rest.</summary>
    public void Snap()
    {
        if (NumberOfCells == 0) return;
        if (!isSnapping) inertiaBefore = ScrollRect.HasInertia;
        isSnapping = true;
        LinearVelocity = 0;
        ScrollRect.HasInertia = false;
        snapCellIndex = GetCellViewIndexAtPosition(scrollPosition + ScrollRectSize * Math.Clamp(snapWatchOffset, 0, 1));
        JumpToDataIndex(DataIndexOf(snapCellIndex), snapJumpToOffset, snapCellCenterOffset, snapUseCellSpacing, snapTweenType,
            snapTweenTime, SnapJumpComplete);
    }

    private void SnapJumpComplete()
    {
        EndSnap();
        restPosition = scrollPosition;
        scrollerSnapped?.Invoke(this, snapCellIndex, DataIndexOf(snapCellIndex));
    }

    /// <summary>The last cell that came to rest still lies there.</summary>
    private bool IsAtRest => MathF.Abs(scrollPosition - restPosition) < 0.5f;

    private void EndSnap()
    {
        isSnapping = false;
        ScrollRect.HasInertia = inertiaBefore;
    }

    protected override void OnDisable()
    {
        if (isSnapping) EndSnap();
        IsTweening = false;
    }
}
