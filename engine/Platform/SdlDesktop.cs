using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Kr.Engine;

internal sealed unsafe class SdlDesktop : IDesktop
{
    public int Ask(string title, string text, IReadOnlyList<string> buttons)
    {
        var texts = new List<nint>();
        byte* Native(string s)
        {
            texts.Add(Marshal.StringToCoTaskMemUTF8(s));
            return (byte*)texts[^1];
        }
        SDL_MessageBoxButtonData* choices = stackalloc SDL_MessageBoxButtonData[buttons.Count];
        for (int i = 0; i < buttons.Count; i++) choices[i] = new() { buttonID = i, text = Native(buttons[i]) };
        choices[0].flags = SDL_MessageBoxButtonFlags.SDL_MESSAGEBOX_BUTTON_RETURNKEY_DEFAULT;
        var box = new SDL_MessageBoxData { title = Native(title), message = Native(text), numbuttons = buttons.Count, buttons = choices };
        int pressed = -1;
        if (!SDL_ShowMessageBox(&box, &pressed)) Console.Error.WriteLine($"{title}: {text}");
        texts.ForEach(Marshal.FreeCoTaskMem);
        return pressed;
    }

    public bool Open(Uri address) => SDL_OpenURL(address.AbsoluteUri);

    public bool IsOnMobileData => Network.Reachability == Reachability.ReachableViaCarrierDataNetwork;
}
