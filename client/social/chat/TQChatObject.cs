namespace Brindlecove;

[Pending("an entry of the chat")]
public sealed class TQChatObject;
