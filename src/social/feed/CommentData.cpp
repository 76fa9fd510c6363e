#include "social/feed/CommentData.h"

DESCRIBE(ReplyData, Record,
         FIELDS(ismessage, comment_id, content, zan_num, cai_num, stared, create_time, master,
                poster))
DESCRIBE(CommentData, Record,
         FIELDS(ismessage, comment_id, content, zan_num, cai_num, stared, create_time, master,
                replys_num, replys))
DESCRIBE(CircleCommentList, Record, FIELDS(page, pageSize, total, list))
DESCRIBE(CircleReplyList, Record, FIELDS(page, pageSize, total, list))
