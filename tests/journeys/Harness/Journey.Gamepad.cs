using Kr.Engine;
using Kr.UI;
using static Kr.UI.KrUIScreen;

namespace Journeys;

// Through menus with nothing but a gamepad.
public abstract partial class Journey
{
    private const int ButtonA = 0, ButtonB = 1, ButtonStart = 7;

    /// <summary>More than the longest page needs.</summary>
    private const int MostSteps = 80;

    /// <summary>The gamepad in the player's hands. Set it to what <see cref="PlugInPad"/> gives.</summary>
    protected int HeldPad { get; set; }

    /// <summary>The control on which the focus stands.</summary>
    protected static string Chosen => EventSystem.Current!.Selected is { } chosen ? chosen.Name : "nothing";

    protected void PressPad(int button)
    {
        Hold(Gamepads.Code(HeldPad, button), 0.05f);
        Pass(0.25f);
    }

    /// <summary>Pushes the left stick once, x to the right and y up.</summary>
    protected void PushStick(int x, int y)
    {
        Push(HeldPad, 0, x);
        Push(HeldPad, 1, -y);
        Pass(0.1f);
        Push(HeldPad, 0, 0);
        Push(HeldPad, 1, 0);
        Pass(0.2f);
    }

    /// <summary>Pushes the stick along the shortest way to a control. False where none leads there.</summary>
    protected bool WalkTo(string name)
    {
        for (int step = 0; step < MostSteps && Chosen != name; step++)
        {
            if (FirstStepTo(name) is not var (x, y)) return false;
            PushStick(x, y);
        }
        return Chosen == name;
    }

    /// <summary>Looked for anew after each step, since lists scroll meanwhile.</summary>
    private static (int X, int Y)? FirstStepTo(string name)
    {
        Selectable? start = EventSystem.Current!.Selected is { } chosen ? chosen.Get<Selectable>() : null;
        if (!start) return null;
        var firstSteps = new Dictionary<Selectable, (int X, int Y)>();
        var next = new Queue<Selectable>([start!]);
        while (next.TryDequeue(out Selectable? at))
        {
            if (at.Object.Name == name) return firstSteps[at];
            Look(at.FindUp(), 0, 1);
            Look(at.FindDown(), 0, -1);
            Look(at.FindLeft(), -1, 0);
            Look(at.FindRight(), 1, 0);

            void Look(Selectable? to, int x, int y)
            {
                if (to && to != start && firstSteps.TryAdd(to!, firstSteps.GetValueOrDefault(at, (x, y)))) next.Enqueue(to!);
            }
        }
        return null;
    }

    /// <summary>Goes to every page to which a control of this one leads, and back.</summary>
    /// <param name="seen">Pages that need not be visited; those that were are added.</param>
    /// <param name="look">Called on each page.</param>
    protected void VisitPages(HashSet<ScreenType> seen, Action<ScreenType> look)
    {
        ScreenType here = OpenScreen;
        seen.Add(here);
        look(here);
        foreach (string name in Selectable.All.Select(static control => control.Object.Name).ToArray())
        {
            if (!Enum.TryParse(name, out ScreenType page) || page.ToString() != name || seen.Contains(page)) continue;
            if (!WalkTo(name)) continue;
            PressPad(ButtonA);
            Pass(0.5f);
            if (OpenScreen == here) continue;
            if (!seen.Contains(OpenScreen)) VisitPages(seen, look);
            for (int i = 0; i < 3 && OpenScreen != here && KrUIManager.ActiveMenu; i++) PressPad(ButtonB);
            if (!KrUIManager.ActiveMenu) PressPad(ButtonStart);
            if (OpenScreen != here && !WalkTo(here.ToString())) return;
            if (OpenScreen != here) PressPad(ButtonA);
            Pass(0.3f);
        }
    }
}
