/*
 * Tests the recycling scroller, its jumps and snapping, the tween curves, and nested scroll views.
 * The test class is itself the scroller's delegate: it supplies the number of items, their size
 * and their cells, and counts in made how many cells were really built. List sets up a scroller
 * with these answers, and Shown reads back which items have a cell. After moving the list, a test
 * lets a frame pass before it looks at the cells.
 */
using System.Numerics;
using Kr.Engine;
using Kr.UI;
using static Kr.UI.KrUIRecyclingScroller;

namespace Game.Tests;

/// <summary>Long lists keep only the cells in sight, jump, go round and come to rest.</summary>
public sealed class UiListTests : UiFixture, IKrUIRecyclingScrollerDelegate
{
    /// <summary>
    /// Cells and gaps together give a distance of 60 from one item to the next, which the expected
    /// positions below are built on.
    /// </summary>
    private const float View = 300, Cell = 50, Space = 10;

    private int items = 100, made;

    private sealed class Row : KrUIRecyclingScrollerCellView;

    public int GetNumberOfCells(KrUIRecyclingScroller scroller) => items;

    public float GetCellViewSize(KrUIRecyclingScroller scroller, int dataIndex) => Cell;

    /// <summary>
    /// The function builds a cell when the scroller has none to hand out again. Even and odd items
    /// use different identifiers, so a cell reused for the wrong kind can be noticed.
    /// </summary>
    public KrUIRecyclingScrollerCellView GetCellView(KrUIRecyclingScroller scroller, int dataIndex, int cellIndex) =>
        scroller.GetCellView(dataIndex % 2 == 0 ? "even" : "odd", list =>
        {
            made++;
            return list.AddChild("Row").Add<Row>();
        });

    private KrUIRecyclingScroller List(bool loop = false)
    {
        ScrollView view = Put<ScrollView>();
        view.Object.UiRect.Pin(new(0.5f), new(0.5f), Vector2.Zero, new(200, View));
        KrUIRecyclingScroller list = view.Object.Add<KrUIRecyclingScroller>(l => l.spacing = Space);
        list.Init();
        list.Loop = loop;
        // The delegate and Loop are set before ReloadData, so the first filling already works with
        // the right items and mode.
        list.Delegate = this;
        list.ReloadData();
        list.SetActive(true);
        Frames();
        return list;
    }

    private static int[] Shown(KrUIRecyclingScroller list) => [.. list.ActiveCellViews.Select(cell => cell.dataIndex)];

    [Fact]
    public void Only_cells_in_sight_exist_and_are_used_again()
    {
        KrUIRecyclingScroller list = List();
        // Five items fill the view of 300; item 5 begins at exactly 300, on the lower edge, and
        // still gets a cell.
        Assert.Equal([0, 1, 2, 3, 4, 5], Shown(list));
        for (int i = 0; i < 40; i++)
        {
            // A step of 140 is no multiple of 60, so the list stops at varying points within a
            // cell. At i = 10 the position is 1400 and the first item 23, give or take one.
            list.ScrollPosition = i * 140;
            Frames();
            Assert.Equal(i * 140 / 60, Shown(list)[0], 1.0);
            foreach (KrUIRecyclingScrollerCellView cell in list.ActiveCellViews)
            {
                Assert.Equal(cell.dataIndex % 2 == 0 ? "even" : "odd", cell.cellIdentifier);
                // The position is that of the cell's middle, counted downwards: item 2 lies at -60
                // * 2 - 25 = -145.
                Assert.Equal(-60 * cell.dataIndex - Cell / 2, cell.Object.UiRect.AnchoredPosition.Y, 0.01f);
            }
        }
        Assert.True(made <= 8, $"{made} cells were made");
        list.SetActive(false);
        Assert.Empty(list.ActiveCellViews);
    }

    [Fact]
    public void A_jump_brings_an_item_to_its_place_while_the_game_is_paused()
    {
        KrUIRecyclingScroller list = List();
        // Stops game time. The jump and its callback must still finish, so they may not depend on
        // the scaled clock.
        Clock.Scale = 0;
        list.JumpToDataIndex(50, scrollerOffset: 0.5f, cellOffset: 0.5f, useSpacing: false, TweenType.easeInOutCubic, 0.2f, Tell("there"));
        Pass(0.1f);
        Assert.InRange(list.ScrollPosition, 500, 2800);
        Pass(0.2f);
        Clock.Scale = 1;
        Assert.Equal(["there"], Told);
        // Both offsets are one half, which puts the middle of the cell at the middle of the view:
        // 3000 + 25 - 150 = 2875.
        Assert.Equal(50 * 60 + Cell / 2 - View / 2, list.ScrollPosition, 0.01f);
        list.ScrollPosition = 1e6f;
        // A position far beyond the end is cut back to 5940, where item 99 begins.
        Assert.Equal(99 * 60, list.ScrollPosition, 0.01f);
    }

    /// <summary>
    /// Three items take up 180 and cannot fill the view of 300 once, so they must appear
    /// repeatedly; forty are longer than the view.
    /// </summary>
    [Theory]
    [InlineData(3)]
    [InlineData(40)]
    public void A_list_that_goes_round_has_no_end(int count)
    {
        items = count;
        KrUIRecyclingScroller list = List(loop: true);
        int last = Shown(list)[0];
        for (int i = 0; i < 200; i++)
        {
            // 45 is less than the 60 of one item, so the first item may change by one at most in a
            // frame. In 200 steps the list moves 9000 units, 50 rounds with three items.
            list.ScrollPosition += 45;
            Frames();
            int first = Shown(list)[0];
            Assert.True(first == last || first == (last + 1) % count, $"{last} is followed by {first}");
            last = first;
        }
    }

    [Fact]
    public void An_interrupted_snap_leaves_the_list_as_it_was()
    {
        KrUIRecyclingScroller list = List();
        list.snapping = true;
        list.scrollerSnapped = (_, _, item) => Told.Add($"item {item}");
        list.Snap();
        Frames(2);
        list.snapping = false;
        // The jump starts while the snap is still running. Afterwards inertia must be on again,
        // and the broken snap may not have told anything.
        list.JumpToDataIndex(20, tweenType: TweenType.linear, tweenTime: 0.1f);
        Pass(1);
        Assert.True(list.ScrollRect.HasInertia);
        list.snapping = true;
        list.Snap();
        Pass(1);
        // With item 20 at the top, at 1200, the middle of the view is at 1350, inside item 22,
        // which reaches from 1320 to 1370.
        Assert.Equal(["item 22"], Told);
    }

    [Fact]
    public void Every_curve_leads_from_start_to_end()
    {
        foreach (TweenType type in Enum.GetValues<TweenType>())
        {
            Assert.Equal(10, Tweens.Between(type, 10, 20, 0), 0.02f);
            Assert.Equal(20, Tweens.Between(type, 10, 20, 1), 0.02f);
        }
        // Halfway values tell the curves apart, for example 0.5 squared = 0.25 and 1 - 0.5 cubed =
        // 0.875. Back and elastic may leave the range between start and end on the way.
        Assert.Equal(0.25f, Tweens.Between(TweenType.easeInQuad, 0, 1, 0.5f), 0.001f);
        Assert.Equal(0.875f, Tweens.Between(TweenType.easeOutCubic, 0, 1, 0.5f), 0.001f);
        Assert.Equal(-0.0877f, Tweens.Between(TweenType.easeInBack, 0, 1, 0.5f), 0.001f);
        Assert.Equal(0.7656f, Tweens.Between(TweenType.easeOutBounce, 0, 1, 0.5f), 0.001f);
        Assert.Equal(1.0156f, Tweens.Between(TweenType.easeOutElastic, 0, 1, 0.5f), 0.001f);
    }

    [Fact]
    public void A_drag_across_a_list_moves_the_view_around_it()
    {
        // The outer view moves sideways only and the inner one up and down only, so the larger
        // part of the drag decides which of them takes it.
        ScrollView outer = Put<ScrollView>(v => v.Vertical = false);
        KrUIScrollRect inner = outer.Object.AddChild("Inner").Add<KrUIScrollRect>(v =>
        {
            v.Horizontal = false;
            v.parentScrollRect = outer;
        });
        outer.Content = inner.UiRect;
        inner.Content = inner.Object.AddChild("Content").UiRect;
        Drag(new(30, 4));
        Assert.True(outer.IsDragged && !inner.IsDragged);
        Drag(new(4, 30));
        Assert.True(!outer.IsDragged && inner.IsDragged);

        void Drag(Vector2 way)
        {
            // Ends the previous drag on both views first, so that IsDragged speaks of the new drag
            // alone.
            foreach (ScrollView view in new[] { outer, inner }) view.OnEndDrag(new PointerEvent());
            inner.OnBeginDrag(new PointerEvent { Delta = way });
        }
    }
}
