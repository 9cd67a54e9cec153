using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.Localization;
using Kr.UI;

namespace Journeys;

/// <summary>Uses the map with a gamepad.</summary>
public abstract class PadMapJourney : MapJourney
{
    protected const int A = 0, B = 1, X = 2, Y = 3, RightShoulder = 5, Select = 6, Start = 7, LeftTrigger = 8, RightTrigger = 9;

    protected void OpenTheMap()
    {
        PressPad(Select);
        if (!KrAdministration.MapActive) PressPad(Select); // the first press may only bring the gamepad into play
        AwaitIcons();
    }

    protected void ZoomOut()
    {
        Push(HeldPad, LeftTrigger, 1);
        Pass(1.5f);
        Push(HeldPad, LeftTrigger, 0);
        Pass(1);
        Check(View.ZoomDistance > 600, $"the left trigger leads higher, to {View.ZoomDistance}");
    }

    /// <summary>Pushes the stick until an icon lies under the cross-hair, and back where the map has glided on.</summary>
    protected void GoTo(Func<KrUIMapItem> icon)
    {
        for (double end = Clock.UnscaledNow + 15; EventSystem.Current!.Selected != icon().Object;)
        {
            Check(Clock.UnscaledNow < end, "the icon comes under the cross-hair");
            Vector2 way = icon().Holder.IconCenter;
            way *= Math.Clamp(way.Length() / 300, 0.5f, 1) / way.Length(); // the stick feels nothing near its middle
            Gamepads.MoveAxis(HeldPad, 0, way.X);
            Gamepads.MoveAxis(HeldPad, 1, -way.Y);
            Step();
            if (EventSystem.Current!.Selected != icon().Object) continue;
            Push(HeldPad, 0, 0);
            Push(HeldPad, 1, 0);
            Pass(0.4f);
        }
    }

    protected void Choose(KrText entry)
    {
        PressPad(A);
        Check(Map.IsContextMenuOpen, "A opens the menu");
        ChooseInMenu(entry);
    }

    protected void ChooseInMenu(KrText entry)
    {
        Check(EventSystem.Current!.Selected, "the menu has the focus");
        for (int i = 0; i < 6 && EventSystem.Current!.Selected != EntryOf(entry).Object; i++) PushStick(0, -1);
        Check(EventSystem.Current!.Selected == EntryOf(entry).Object, $"the stick comes to {entry}");
        PressPad(A);
        Pass(0.3f);
    }
}
