using System.Globalization;
using SDL;
using static SDL.SDL3;

namespace Kr.Engine;

// Where the player has put the window, and how large he has made it.
public sealed unsafe partial class GameWindow
{
    private const string PlaceKey = "WindowPlace";

    /// <summary>
    /// Puts the window where it was when the game ended last, as far as there still is a screen. The first time it takes most of it.
    /// </summary>
    public void RestorePlace()
    {
        if (!RestoreKeptPlace()) TakeFirstPlace();
        SDL_SyncWindow(window);
        ReadSize();
    }

    private bool RestoreKeptPlace()
    {
        string[] kept = Preferences.GetString(PlaceKey).Split(' ');
        if (kept.Length != 5) return false;
        int[] numbers = new int[5];
        for (int i = 0; i < 5; i++)
            if (!int.TryParse(kept[i], NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out numbers[i])) return false;
        var place = new SDL_Rect { x = numbers[0], y = numbers[1], w = numbers[2], h = numbers[3] };
        SDL_Rect screen;
        if (place.w <= 0 || place.h <= 0 || !SDL_GetDisplayUsableBounds(SDL_GetDisplayForRect(&place), &screen)) return false;
        int width = Math.Min(place.w, screen.w), height = Math.Min(place.h, screen.h);
        SDL_SetWindowSize(window, width, height);
        SDL_SetWindowPosition(window, Math.Clamp(place.x, screen.x, screen.x + screen.w - width),
            Math.Clamp(place.y, screen.y, screen.y + screen.h - height));
        if (numbers[4] != 0) SDL_MaximizeWindow(window);
        return true;
    }

    private void TakeFirstPlace()
    {
        SDL_DisplayID display = SDL_GetDisplayForWindow(window);
        SDL_Rect screen;
        if (!SDL_GetDisplayUsableBounds(display, &screen)) return;
        if (FirstSize(screen.w, screen.h, SDL_GetDisplayContentScale(display)) is var (width, height))
        {
            SDL_SetWindowSize(window, width, height);
            SDL_SetWindowPosition(window, screen.x + (screen.w - width) / 2, screen.y + (screen.h - height) / 2);
        }
        else SDL_MaximizeWindow(window);
    }

    /// <summary>
    /// The size of the window at the first start: a wide picture over most of the screen. Null on a small screen, which it should fill.
    /// </summary>
    /// <param name="width">Of the screen without the system's bars, in the units of the window's size.</param>
    /// <param name="height">Likewise.</param>
    /// <param name="scale">How much larger than usual the system draws things there; 0 when it doesn't tell.</param>
    internal static (int Width, int Height)? FirstSize(int width, int height, float scale)
    {
        const float Share = 0.85f, Shape = 16 / 9f;
        const int LeastHeight = 720;
        float high = Share * Math.Min(height, width / Shape);
        if (high < LeastHeight * Math.Max(1, scale)) return null;
        return ((int)(high * Shape), (int)high);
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
