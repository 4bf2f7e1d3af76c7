/*
 * Feeds the system's events to the game, with places turned from SDL's top-down coordinates into
 * pixels counted up from the bottom. Window.Step first calls Read, which works through the queue
 * and passes events to Take; input, sound and pausing are handled there at once. Resizing and full
 * screen are only noted as flags, which Step collects through TakeResized and TakeFullScreen
 * before the game's frame. FollowTyping runs after that frame, when the game may have moved to
 * another text field.
 */
using System.Numerics;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>Turns what the system says of mouse, fingers, keys and window into the game's input.</summary>
sealed unsafe class WindowEvents
{
    readonly SDL_Window* window;
    /// <summary>
    /// A finger's index here is the touch number the game gets; null marks a free place. The list
    /// does not shrink, so the numbers of fingers still down stay the same.
    /// </summary>
    readonly List<SDL_FingerID?> fingers = [];
    Box? typingIn;
    bool hasResized, wantsFullScreen;

    public WindowEvents(SDL_Window* window)
    {
        this.window = window;
        TextInput.ReadClipboard = () => SDL_GetClipboardText() ?? "";
        TextInput.WriteClipboard = text => SDL_SetClipboardText(text);
    }

    /// <summary>Takes in all that has happened; tells whether the player wants to leave.</summary>
    public bool Read()
    {
        SDL_Event found;
        while (SDL_PollEvent(&found))
        {
            // Leaves at once, with later events still in the queue; Step then returns false
            // without running the game.
            if (found.Type is SDL_EventType.SDL_EVENT_QUIT or SDL_EventType.SDL_EVENT_WINDOW_CLOSE_REQUESTED) return true;
            Take(found);
        }
        return false;
    }

    public bool TakeResized() => Take(ref hasResized);

    public bool TakeFullScreen() => Take(ref wantsFullScreen);

    /// <summary>Lets the system's input methods in while there is a field to type in, and shows them where it is.</summary>
    public void FollowTyping()
    {
        if (TextInput.Field == typingIn) return;
        typingIn = TextInput.Field;
        if (typingIn is not { } field)
        {
            TextInput.Composition = "";
            SDL_StopTextInput(window);
            return;
        }
        // SDL wants window units from the top. With a density of 2, a height of 1280 and a field
        // whose top is at 1000, y is (1280 - 1000) / 2 = 140.
        var density = SDL_GetWindowPixelDensity(window);
        var area = new SDL_Rect
        {
            x = (int)(field.X / density), y = (int)((Screen.Height - field.Top) / density),
            w = (int)(field.Width / density), h = (int)(field.Height / density),
        };
        SDL_SetTextInputArea(window, &area, 0);
        // Going from one field straight to another leaves input on and only moves the area.
        if (!SDL_TextInputActive(window)) SDL_StartTextInput(window);
    }

    void Take(in SDL_Event found)
    {
        switch (found.Type)
        {
            case SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED: hasResized = true; break;
            case SDL_EventType.SDL_EVENT_WINDOW_EXPOSED: Frame.Changed(); break;
            case SDL_EventType.SDL_EVENT_AUDIO_DEVICE_ADDED: Sound.Open(); break;
            case SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED: Sound.Mute(true); break;
            case SDL_EventType.SDL_EVENT_WINDOW_RESTORED or SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED: Sound.Mute(false); break;
            case SDL_EventType.SDL_EVENT_DID_ENTER_BACKGROUND: Game.Pause(true); break;
            case SDL_EventType.SDL_EVENT_WILL_ENTER_FOREGROUND: Game.Pause(false); break;

            case SDL_EventType.SDL_EVENT_MOUSE_MOTION: Mouse(TouchPhase.Moved, found.motion.x, found.motion.y); break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN when found.button.Button == SDLButton.SDL_BUTTON_LEFT:
                Mouse(TouchPhase.Began, found.button.x, found.button.y);
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP when found.button.Button == SDLButton.SDL_BUTTON_LEFT:
                Mouse(TouchPhase.Ended, found.button.x, found.button.y);
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL: Input.FeedWheel(found.wheel.y); break;
            case SDL_EventType.SDL_EVENT_PINCH_UPDATE: Input.FeedPinch(found.pinch.scale); break;

            case SDL_EventType.SDL_EVENT_FINGER_DOWN: Finger(TouchPhase.Began, found.tfinger); break;
            case SDL_EventType.SDL_EVENT_FINGER_MOTION: Finger(TouchPhase.Moved, found.tfinger); break;
            case SDL_EventType.SDL_EVENT_FINGER_UP: Finger(TouchPhase.Ended, found.tfinger); break;
            case SDL_EventType.SDL_EVENT_FINGER_CANCELED: Finger(TouchPhase.Canceled, found.tfinger); break;

            case SDL_EventType.SDL_EVENT_KEY_DOWN or SDL_EventType.SDL_EVENT_KEY_UP: Press(found.key); break;
            case SDL_EventType.SDL_EVENT_TEXT_EDITING: TextInput.Composition = found.edit.GetText() ?? ""; break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                // The text is finished now, so the composition it grew from is cleared before it
                // is fed.
                TextInput.Composition = "";
                Input.FeedText(found.text.GetText() ?? "");
                break;
        }
    }

    void Mouse(TouchPhase phase, float x, float y)
    {
        // At density 2 and a height of 1280, the point (100, 40) becomes (200, 80) and then (200,
        // 1200).
        var place = new Vector2(x, y) * SDL_GetWindowPixelDensity(window);
        place.Y = Screen.Height - place.Y;
        Input.FeedPointer(place);
        Input.FeedTouch(Input.MouseId, phase, place);
    }

    void Finger(TouchPhase phase, in SDL_TouchFingerEvent finger)
    {
        // A track pad reports fingers too, but they do not touch what they are over.
        if (SDL_GetTouchDeviceType(finger.touchID) != SDL_TouchDeviceType.SDL_TOUCH_DEVICE_DIRECT) return;
        var at = fingers.IndexOf(finger.fingerID);
        // With fingers A and B at 0 and 1, lifting A frees 0 and a third finger C takes it, while
        // B stays 1.
        if (at < 0) at = fingers.IndexOf(null);
        if (at < 0)
        {
            at = fingers.Count;
            fingers.Add(null);
        }
        // An ending touch frees its place, yet the index still serves for the last report below.
        fingers[at] = phase is TouchPhase.Ended or TouchPhase.Canceled ? null : finger.fingerID;
        // SDL gives fingers as shares of the window from 0 to 1, so they need the size and not the
        // density.
        Input.FeedTouch(at, phase, new Vector2(finger.x * Screen.Width, (1 - finger.y) * Screen.Height));
    }

    void Press(in SDL_KeyboardEvent press)
    {
        var isEnter = press.key is SDL_Keycode.SDLK_RETURN or SDL_Keycode.SDLK_KP_ENTER;
        // Only the first press toggles, and it is kept from the game. Repeats go on below and are
        // dropped there, F11 as Key.None and Enter as a repeat.
        if (press.down && !press.repeat && (press.key == SDL_Keycode.SDLK_F11 || isEnter && (press.mod & SDL_Keymod.SDL_KMOD_ALT) != 0))
        {
            wantsFullScreen = true;
            return;
        }
        var key = KeyOf(press.key);
        // Held down, the keys that move and delete go on; one press of the others is one answer.
        if (key != Key.None && !(press.repeat && key is Key.Escape or Key.Enter or Key.Tab)) Input.FeedKey(key, press.down);
    }

    /// <summary>
    /// Left and right variants share one key, and the GUI keys count as Control, so Command with C
    /// on a Mac arrives as Control with C.
    /// </summary>
    static Key KeyOf(SDL_Keycode code) => code switch
    {
        SDL_Keycode.SDLK_ESCAPE or SDL_Keycode.SDLK_AC_BACK => Key.Escape,
        SDL_Keycode.SDLK_RETURN or SDL_Keycode.SDLK_KP_ENTER => Key.Enter,
        SDL_Keycode.SDLK_TAB => Key.Tab,
        SDL_Keycode.SDLK_BACKSPACE => Key.Backspace,
        SDL_Keycode.SDLK_DELETE => Key.Delete,
        SDL_Keycode.SDLK_LEFT => Key.Left,
        SDL_Keycode.SDLK_RIGHT => Key.Right,
        SDL_Keycode.SDLK_UP => Key.Up,
        SDL_Keycode.SDLK_DOWN => Key.Down,
        SDL_Keycode.SDLK_HOME => Key.Home,
        SDL_Keycode.SDLK_END => Key.End,
        SDL_Keycode.SDLK_SPACE => Key.Space,
        SDL_Keycode.SDLK_PAGEUP => Key.PageUp,
        SDL_Keycode.SDLK_PAGEDOWN => Key.PageDown,
        SDL_Keycode.SDLK_A => Key.A,
        SDL_Keycode.SDLK_C => Key.C,
        SDL_Keycode.SDLK_V => Key.V,
        SDL_Keycode.SDLK_X => Key.X,
        SDL_Keycode.SDLK_Z => Key.Z,
        SDL_Keycode.SDLK_LSHIFT or SDL_Keycode.SDLK_RSHIFT => Key.Shift,
        SDL_Keycode.SDLK_LCTRL or SDL_Keycode.SDLK_RCTRL or SDL_Keycode.SDLK_LGUI or SDL_Keycode.SDLK_RGUI => Key.Control,
        _ => Key.None,
    };

    /// <summary>
    /// Reads and clears in one go, so a request is acted on once, however many events raised it.
    /// </summary>
    static bool Take(ref bool flag)
    {
        var was = flag;
        flag = false;
        return was;
    }
}
