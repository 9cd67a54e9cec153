using System.Globalization;
using SDL;
using static SDL.SDL3;

namespace Kr.Engine;

// Where the player has put the window, and how large he has made it.
public sealed unsafe partial class GameWindow
{
    private const string PlaceKey = "WindowPlace";

    /// <summary>Puts the window where it was when the game ended last, as far as there still is a screen.</summary>
    public void RestorePlace()
    {
        string[] kept = Preferences.GetString(PlaceKey).Split(' ');
        if (kept.Length != 5) return;
        int[] numbers = new int[5];
        for (int i = 0; i < 5; i++)
            if (!int.TryParse(kept[i], NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out numbers[i])) return;
        var place = new SDL_Rect { x = numbers[0], y = numbers[1], w = numbers[2], h = numbers[3] };
        SDL_Rect screen;
        if (place.w <= 0 || place.h <= 0 || !SDL_GetDisplayUsableBounds(SDL_GetDisplayForRect(&place), &screen)) return;
        int width = Math.Min(place.w, screen.w), height = Math.Min(place.h, screen.h);
        SDL_SetWindowSize(window, width, height);
        SDL_SetWindowPosition(window, Math.Clamp(place.x, screen.x, screen.x + screen.w - width),
            Math.Clamp(place.y, screen.y, screen.y + screen.h - height));
        if (numbers[4] != 0) SDL_MaximizeWindow(window);
        SDL_SyncWindow(window);
        ReadSize();
    }

    /// <summary>Remembers the place. One over the whole screen is none of the window's own: the one before stays.</summary>
    public void KeepPlace()
    {
        SDL_WindowFlags flags = SDL_GetWindowFlags(window);
        if ((flags & (SDL_WindowFlags.SDL_WINDOW_FULLSCREEN | SDL_WindowFlags.SDL_WINDOW_MINIMIZED)) != 0) return;
        int x, y, width, height;
        SDL_GetWindowPosition(window, &x, &y);
        SDL_GetWindowSize(window, &width, &height);
        int isMaximized = (flags & SDL_WindowFlags.SDL_WINDOW_MAXIMIZED) != 0 ? 1 : 0;
        Preferences.Set(PlaceKey, string.Create(CultureInfo.InvariantCulture, $"{x} {y} {width} {height} {isMaximized}"));
        Preferences.Save();
    }
}
