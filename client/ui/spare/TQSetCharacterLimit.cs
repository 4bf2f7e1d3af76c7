using Engine;

namespace Brindlecove;

/// <summary>Lets its field take as many characters as the server accepts for this kind of text.</summary>
public sealed class TQSetCharacterLimit : Component
{
    public enum InputType { PLAYER_NAME, CLAN_NAME, CHAT }

    public InputType inputType;

    protected override void OnEnable()
    {
        if (Node.Get<InputField>() is not { } field || TQWhiteboard.constants is not { } constants) return;
        field.CharacterLimit = inputType switch
        {
            InputType.PLAYER_NAME => constants.MaxNameLength,
            InputType.CLAN_NAME => constants.ClanConstants?.MaxCharLengthForClanName ?? 0,
            _ => constants.MaxLengthOfChatString,
        };
    }
}
