/*
 * Measures where parts of the interface lie on the screen and describes each fault as a line of
 * text. FindFaults has Collect gather the HUD's visible parts as Things, then tests each against
 * the screen's edges and against the others. The two other searches work on any object handed to
 * them, one for tiny texts and one for buttons the mouse can't hit. All three are lazy: they look
 * only while their result is enumerated.
 */
using System.Numerics;
using Kr.Engine;
using Kr.UI;

namespace Journeys;

/// <summary>Looks whether anything of the HUD lies over something else or beyond the screen.</summary>
internal static class HudCheck
{
    /// <summary>Pixels that rims may share.</summary>
    private const float Tolerance = 2;

    /// <summary>Something seen, or the key on it. What is square is round.</summary>
    private readonly record struct Thing(SceneObject Owner, Rect Place)
    {
        private bool IsRound => MathF.Abs(Place.Width - Place.Height) < 1;

        /// <summary>Pixels between the two, below 0 where they overlap.</summary>
        public float DistanceTo(Thing other)
        {
            // A round thing counts as its centre here and loses its radius at the end; another
            // keeps its half size. Two circles 40 wide, with centres 30 and 40 apart, give 50 - 20
            // - 20 = 10.
            Vector2 way = Vector2.Abs(Place.Center - other.Place.Center) - (IsRound ? Vector2.Zero : Place.Size / 2)
                - (other.IsRound ? Vector2.Zero : other.Place.Size / 2);
            // Only one of the two differs from 0. Boxes that overlap by 10 across and 15 down give
            // -10, the shorter way out.
            float outside = Vector2.Max(way, Vector2.Zero).Length(), inside = MathF.Min(0, MathF.Max(way.X, way.Y));
            return outside + inside - (IsRound ? Place.Width / 2 : 0) - (other.IsRound ? other.Place.Width / 2 : 0);
        }

        public bool IsOnScreen => Place.X >= 0 && Place.Y >= 0 && Place.XMax <= Display.Width && Place.YMax <= Display.Height;

        /// <summary>
        /// Parent and child may overlap, whichever of them comes first.
        /// </summary>
        public bool BelongsTo(Thing other) =>
            Owner.Transform.IsChildOf(other.Owner.Transform) || other.Owner.Transform.IsChildOf(Owner.Transform);
    }

    public static IEnumerable<string> FindFaults()
    {
        // Needs a HUD that exists. Comparing only with earlier things takes each pair once.
        List<Thing> things = Collect(KrUIHUDController.Instance!);
        for (int i = 0; i < things.Count; i++)
        {
            if (!things[i].IsOnScreen) yield return $"{things[i].Owner.Name} is not all on the screen: {things[i].Place}";
            for (int j = 0; j < i; j++)
                if (!things[i].BelongsTo(things[j]) && things[i].DistanceTo(things[j]) < -Tolerance)
                    yield return $"{things[i].Owner.Name} and {things[j].Owner.Name} overlap: {things[i].Place} {things[j].Place}";
        }
    }

    /// <summary>Texts whose capitals are lower than a reader needs.</summary>
    public static IEnumerable<string> FindSmallTexts(SceneObject below)
    {
        const float LeastHeight = 9, Capitals = 0.7f;
        foreach (Text text in below.GetAllInChildren<Text>())
        {
            // Blank texts can't be read anyway, and a collapsed rect would spoil the division
            // below. Size 20 in a rect 40 high that is drawn 20 pixels high gives 20 * 0.7 * 20 /
            // 40 = 7, which is too low.
            if (text.Content.Trim().Length == 0 || text.UiRect.Size.Y < 1 || text.UiRect.OnScreen.Height < 1) continue;
            float height = text.FittedSize * Capitals * text.UiRect.OnScreen.Height / text.UiRect.Size.Y;
            if (height < LeastHeight) yield return $"\"{text.Content}\" ({text.Object.Path}) is only {height:0.0} pixels high";
        }
    }

    /// <summary>Buttons that can be seen, but from which something else takes the mouse.</summary>
    public static IEnumerable<string> FindCoveredButtons(SceneObject page)
    {
        foreach (KrUIButton button in page.GetAllInChildren<KrUIButton>())
        {
            // Only the middle is tried, so something over a button's rim goes unnoticed. Buttons
            // scrolled out of their list, disabled or off the screen are passed over.
            Vector2 middle = button.UiRect.OnScreen.Center;
            bool isScrolledAway = button.Object.GetInParents<Mask>() is { } list && !list.UiRect.Contains(middle);
            if (isScrolledAway || !button.IsInteractable || !new Rect(0, 0, Display.Width, Display.Height).Contains(middle)) continue;
            SceneObject? met = EventSystem.TopObjectAt(middle);
            if (met == null || !met.Transform.IsChildOf(button.Transform))
                yield return $"{button.Object.Path} is covered by {(met == null ? "nothing" : met.Path)}";
        }
    }

    private static List<Thing> Collect(KrUIHUDController hud)
    {
        var things = new List<Thing>();
        Add<KrUIVirtualInput>(static _ => true);
        Add<HudMachineIcon>(static _ => true);
        Add<HudHelp>(static _ => true);
        Add<KrUIPlayerInfo>(static _ => true);
        Add<KrUIMinimap>(map => map.IsShown);
        Add<KrUIButton>(button => button.imgIcon && button != hud.buttonProfile);
        // It begins behind its button, and belongs to it.
        if (hud.missionPlate.ActiveSelf) things.Add(new(hud.buttonMission.Object, hud.missionPlate.UiRect.OnScreen));
        // Caps come after all else, because each looks for its owner among the things found so
        // far. Without one, Find gives an empty Thing whose Owner is null, and the cap is left
        // out.
        foreach (KeyCap cap in hud.Object.GetAllInChildren<KeyCap>())
        {
            SceneObject? owner = things.Find(thing => cap.Transform.IsChildOf(thing.Owner.Transform)).Owner;
            if (owner) things.Add(new(owner, cap.UiRect.OnScreen));
        }
        // Only now, so that a cap still finds an owner that has no width.
        things.RemoveAll(static thing => thing.Place.Width < 1);
        return things;

        void Add<T>(Func<T, bool> isSeen) where T : Component
        {
            foreach (T thing in hud.Object.GetAllInChildren<T>())
                if (isSeen(thing)) things.Add(new(thing.Object, thing.Object.UiRect.OnScreen));
        }
    }
}
